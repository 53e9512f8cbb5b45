import { buildAtlas } from './atlas';
import { writeTable } from './files';
import { loadIcons, loadPieces } from './kit';
import { writeStyles } from './styles';

/** Draws every picture of the interface, packs them, and writes the map by which the game finds them. */
const pictures = [...(await loadPieces()), ...(await loadIcons())];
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
writeTable('fileconfig.json', {
  atlases: Object.assign({}, ...parts.map((part) => part.atlases)),
  frames: Object.assign({}, ...parts.map((part) => part.frames)),
});
writeStyles();
