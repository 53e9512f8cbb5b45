/*
 * Gathers the small pictures from their loaders, packs those that name the same atlas together,
 * and joins the resulting frames with those of pictures that keep a file of their own. The table
 * is written only after all frames are known, the styles last.
 */
import { loadFigureParts } from '../figures/figures';
import { buildAtlas, type Frame } from './atlas';
import { loadCovers } from './covers';
import { writeTable } from './files';
import { loadIcons, loadPieces } from './kit';
import { buildNoise } from './noise';
import { buildPeople, loadHeads } from './people';
import { addOtherNames, loadNamedPictures } from './pictures';
import { buildPlaces, type OwnFile } from './places';
import { loadPodium } from './places/halls';
import { buildPosters } from './posters';
import { writeStyles } from './styles';
import { findSuits, loadSuitNames } from './suits';

/** Draws every picture of the interface, packs them, and writes the map by which the game finds them. */
const pictures = [
  ...(await loadPieces()),
  ...(await loadIcons()),
  ...(await loadNamedPictures()),
  ...(await loadHeads()),
  ...(await loadSuitNames()),
  ...(await loadCovers()),
  ...(await loadPodium()),
  ...(await loadFigureParts()),
];
const names = [...new Set(pictures.map((picture) => picture.atlas))];
const parts = [];
for (const name of names) {
  parts.push(
    await buildAtlas(
      name,
      pictures.filter((picture) => picture.atlas === name),
    ),
  );
}
/**
 * Later sources win when two give the same key, so a picture with its own file would replace a
 * packed frame of that name.
 */
const frames: Record<string, Frame | OwnFile> = Object.assign(
  {},
  ...parts.map((part) => part.frames),
  await buildPlaces(),
  await buildPeople(),
  await buildPosters(),
  await findSuits(),
  await buildNoise('ui/common/norise.png'),
);
// Works on the joined frames, hence its place between joining and writing.
addOtherNames(frames);
writeTable('fileconfig.json', { atlases: Object.assign({}, ...parts.map((part) => part.atlases)), frames });
writeStyles();
