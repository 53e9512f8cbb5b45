/// <reference types="vite/types/importMeta.d.ts" />
import { QZModuleQzsdkDemo } from './modules/demo/QZModuleQzsdkDemo';
import type { QZChannelModuleBase } from './modules/QZChannelModuleBase';
import type { QZModuleBase } from './modules/QZModuleBase';
import { QZModuleCdk } from './modules/QZModuleCdk';
import { QZModuleClipboard } from './modules/QZModuleClipboard';
import { QZModuleMegadata } from './modules/QZModuleMegadata';
import { QZModuleUserData } from './modules/QZModuleUserData';

/** The platform that publishes the game: a publisher's own module takes the place of the demo here. */
const newChannel = (): QZChannelModuleBase => new QZModuleQzsdkDemo();

export class QZSdkModuleLoader {
  /**
   * The channel module brings the storage, so nothing before it may read any in its `init`. A module that
   * fails to start is left out; the others go on.
   */
  static initAllModules(): QZModuleBase[] {
    // Tests play on the demo, whoever publishes the game.
    const channel = import.meta.env?.VITE_SDK_DEMO ? new QZModuleQzsdkDemo() : newChannel();
    const modules = [
      new QZModuleCdk(),
      new QZModuleMegadata(),
      new QZModuleUserData(),
      new QZModuleClipboard(),
      channel,
    ].flatMap((module: QZModuleBase) => [module, ...module.loadSubModules()]);
    console.log('QZSdkModuleLoader--modules:', modules);
    for (const module of modules) {
      try {
        module.init();
      } catch (error) {
        console.error('QZSdkModuleLoader module init has exception!', error);
      }
    }
    return modules;
  }
}
