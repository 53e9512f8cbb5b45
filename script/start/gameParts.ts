import type { Manager } from '../qzframework/manager';
import type { ViewBase } from '../qzframework/view/viewBase';

/** What the start needs of the features, which stand above this folder. The page's script puts it in. */
export interface GameParts {
  /** In the order in which they are initialised and loaded. */
  managers: readonly (typeof Manager)[];
  /** Materials with shaders of their own. */
  materials: readonly { initShader(): void }[];
  /** Data files that the loading scene will want first. They are asked for while the network has nothing to do. */
  firstFiles: readonly string[];
  /** Fetches the screens, which nobody opens before the loading scene stands. Attempts count from 0. */
  loadViews(attempt: number): Promise<void>;
  /** Gets her and her stage ready ahead of the first scene, and calls back when her files are there. */
  rehearseHub(loadingScene: ViewBase, fetched: () => void): void;
}

export const gameParts: GameParts = {
  managers: [],
  materials: [],
  firstFiles: [],
  loadViews: async () => {},
  rehearseHub: (_scene, fetched) => fetched(),
};
