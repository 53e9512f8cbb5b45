import type { Manager } from '../qzframework/manager';

/** What the start needs of the features, which stand above this folder. The page's script puts it in. */
export interface GameParts {
  /** In the order in which they are initialised and loaded. */
  managers: readonly (typeof Manager)[];
  /** Materials with shaders of their own. */
  materials: readonly { initShader(): void }[];
  /** Data files that the loading scene will want first. They are asked for while the network has nothing to do. */
  firstFiles: readonly string[];
  /** Asks for her files ahead of the first scene, and calls back when they are there. */
  fetchHeroine(done: () => void): void;
}

export const gameParts: GameParts = {
  managers: [],
  materials: [],
  firstFiles: [],
  fetchHeroine: (done) => done(),
};
