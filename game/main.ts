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

/** Tells the layers below, which must not import a feature, what stands on them. */
function connect(): void {
  const standing: Neighbours & typeof cfgOwners = { ...managers, mgrMaterial };
  for (const places of [neighbours, cfgOwners]) Object.assign(places, standing);
  gameParts.managers = Object.values(managers);
  gameParts.materials = [CartoonMaterial, ReflectionMaterial, LightMapMaterial, MusicMaterial, BurnMaterial];
  gameParts.firstFiles = [COMPILE_LIST, ...mgrCfg.getLoadUrls()];
  gameParts.rehearseHub = rehearseHub;
  gameParts.loadViews = async () => registerViews((await import('./views')).views);
  setPanelHost(panelNodes);
}

connect();
GameConfig.init();
new Main();
