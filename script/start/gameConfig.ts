import { registerClass } from '../../engine/core';
import { Arrive } from '../qzframework/component/Arrive';
import { Backdrop } from '../qzframework/component/Backdrop';
import { CustomLayout } from '../qzframework/component/CustomLayout';
import { Pulse } from '../qzframework/component/Pulse';
import { Turn } from '../qzframework/component/Turn';
import { Start } from './start';

/** How the engine starts. */
export class GameConfig {
  /** The stage's size until it is fitted to the screen. */
  static readonly width = 768;
  static readonly height = 1280;
  static readonly scaleMode = 'fixedwidth';
  static readonly screenMode = 'none';
  static readonly alignV = 'top';
  static readonly alignH = 'left';
  /** Opened when the engine is ready; empty: nothing is. */
  static readonly startScene: string = 'MainScene.scene';
  /** Shows the engine's numbers from the start; the page's address can ask for them with debug=true. */
  static readonly debug: boolean = false;
  static readonly stat: boolean = false;
  static readonly exportSceneToJson: boolean = true;

  /** Gives the scripts that scene files ask for their names. */
  static init(): void {
    registerClass('Start', Start);
    registerClass('script/qzframework/component/CustomLayout', CustomLayout);
    registerClass('script/qzframework/component/Arrive', Arrive);
    registerClass('script/qzframework/component/Backdrop', Backdrop);
    registerClass('script/qzframework/component/Pulse', Pulse);
    registerClass('script/qzframework/component/Turn', Turn);
  }
}
