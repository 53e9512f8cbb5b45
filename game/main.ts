import { fetchNow } from '../engine/core';
import { cfgOwners, mgrCfg } from '../script/qzframework';
import { type Neighbours, neighbours, registerViews } from '../script/qzframework/view';
import { GameConfig } from '../script/start/gameConfig';
import { gameParts } from '../script/start/gameParts';
import { Main } from '../script/start/main';
import { setPanelHost } from '../sdk';
import { BurnMaterial } from './avatar/material/burnMaterial';
import { CartoonMaterial } from './avatar/material/cartoonMaterial';
import { LightMapMaterial } from './avatar/material/lightMapMaterial';
import { COMPILE_LIST, mgrMaterial } from './avatar/material/mgrMaterial';
import { MusicMaterial } from './avatar/material/musicMaterial';
import { ReflectionMaterial } from './avatar/material/reflectionMaterial';
import { rehearseHub } from './hub/rehearseHub';
import { managers } from './managers';
import { panelNodes } from './platform/view/panelNodes';

/** Milliseconds after which the first request for the screens' code counts as dead. */
const LONGEST_IMPORT = 20_000;

/**
 * A browser that has failed to import a script never asks for that address again. The build leaves a link to the script,
 * and what follows the question mark makes another address of it. An import has no end where nothing comes, and doesn't
 * tell how much has come: so later attempts fetch the file first, and the import finds it in the browser's cache.
 */
async function importViews(attempt: number): Promise<typeof import('./views')> {
  const link = document.querySelector<HTMLLinkElement>('link[href*="/views-"]');
  if (attempt === 0 || !link) {
    const end = new Promise<never>((_, fail) => setTimeout(fail, LONGEST_IMPORT));
    return Promise.race([import('./views'), end]);
  }
  const address = `${link.href}?${attempt}`;
  await fetchNow(address);
  return import(/* @vite-ignore */ address);
}

/** Tells the layers below, which must not import a feature, what stands on them. */
function connect(): void {
  const standing: Neighbours & typeof cfgOwners = { ...managers, mgrMaterial };
  for (const places of [neighbours, cfgOwners]) Object.assign(places, standing);
  gameParts.managers = Object.values(managers);
  gameParts.materials = [CartoonMaterial, ReflectionMaterial, LightMapMaterial, MusicMaterial, BurnMaterial];
  gameParts.firstFiles = [COMPILE_LIST, ...mgrCfg.getLoadUrls()];
  gameParts.rehearseHub = rehearseHub;
  gameParts.loadViews = async (attempt) => registerViews((await importViews(attempt)).views);
  setPanelHost(panelNodes);
}

connect();
GameConfig.init();
new Main();
