/*
 * Wraps the loading functions that the host offers and collects the requested paths, which the
 * panel can then download as a JSON file. The switch is kept in storage and read once in `init`,
 * so a change made in the panel takes effect only at the next start. Hence two states exist side
 * by side: `bEnabled` is the stored wish, while a non-null `resLoadSequenceLog` means that this
 * run is really recording.
 */
import { QZConfig } from '../config/QZConfig';
import { parseRecord } from '../core/json';
import { QZStorageManager } from '../core/QZStorageManager';
import { QZTools } from '../core/QZTools';
import { host } from '../host';
import { button, label, newLine, type PanelItem } from '../panel/items';
import { sdkManager } from '../sdk';
import { QZModuleBase } from './QZModuleBase';

const FILE_NAME = 'res_log.json';

/**
 * Records which resources an engine loads, in order, for the settings of a project. The game's own engine
 * does not offer its loader for this, so here the switch alone works and the panel says so.
 */
export class QZResLogTracer extends QZModuleBase {
  bEnabled = false;
  /** The paths recorded so far in the order of their first load; none until recording starts. */
  private resLoadSequenceLog: Set<string> | null = null;

  override init(): void {
    super.init();
    this.loadRecord();
    if (this.bEnabled) this.startRecordResLoadLog();
  }

  /** The first section of the panel. */
  override getCollectionModuleCheckerPriority(): number {
    return 100;
  }

  override loadModuleCheckerConfig(): PanelItem[] {
    return [
      newLine(),
      label('资源加载日志：'),
      newLine(),
      label(this.stateText(), 'labelResLogEnabled'),
      newLine(),
      button(this.switchText(), () => this.toggle(), 'buttonResLogEnabled'),
      button('下载日志', () => this.download()),
    ];
  }

  loadRecord(): void {
    const record = parseRecord(QZStorageManager.getInstance().getStorage(recordKey()));
    // Only a stored `true` switches recording on; a missing member or another value leaves it off.
    this.bEnabled = record['bEnabled'] === true;
  }

  saveRecord(): void {
    QZStorageManager.getInstance().setStorage(recordKey(), JSON.stringify({ bEnabled: this.bEnabled }));
  }

  startRecordResLoadLog(): void {
    // Without a loader the set stays null, so a later report makes no file although the switch is
    // on.
    const loader = host.tracedLoader();
    if (!loader) {
      console.log('QZResLogTracer.startRecordResLoadLog unknown platform.');
      return;
    }
    console.log('开始记录资源加载日志');
    console.log('Tools.startRecordResLoadLog');
    this.resLoadSequenceLog = new Set();
    for (const operation of ['loadOne', 'loadFolder', 'loadList'] as const) {
      // The original has to be fetched before the next statement replaces it, or the wrapper would
      // call itself without end.
      const load = loader[operation];
      loader[operation] = (paths: unknown, ...rest: unknown[]) => {
        // One path and a list are treated alike: 'a' becomes ['a'], and ['a', 'b'] stays as it is.
        // Recording comes before the load, so paths whose loading fails are listed too.
        for (const path of [paths].flat()) this._recordResLoad(path);
        return load.call(loader, paths, ...rest);
      };
    }
    sdkManager().moduleCheckerManager.addDebugInfo('QZResLogTracer', '资源加载日志跟踪中...');
  }

  _recordResLoad(url: unknown): void {
    // A set already ignores repeats and keeps the first position; testing here also keeps the
    // console to one line per path.
    if (typeof url !== 'string' || url === '' || !this.resLoadSequenceLog || this.resLoadSequenceLog.has(url))
      return;
    console.log('QZResLogTracer._recordResLoad 请在正式包关闭此功能！', url);
    this.resLoadSequenceLog.add(url);
  }

  /** True when a file was made. */
  reportResLoadLog(): boolean {
    if (!this.resLoadSequenceLog) {
      console.log('尚未开始记录加载日志，请在金手指界面开启日志');
      return false;
    }
    const now = QZTools.time();
    // `now` counts seconds: the export time drops the fraction, while `Date` needs milliseconds.
    const log = {
      res_log: [...this.resLoadSequenceLog],
      export_time: Math.floor(now),
      export_date: QZTools.formatDate(new Date(now * 1000), 'yyyy-MM-dd HH:mm:ss'),
    };
    const text = JSON.stringify(log, null, 2);
    console.log('资源日志 begin');
    console.log(text);
    console.log('资源日志 end');
    host.download(FILE_NAME, text);
    return true;
  }

  private stateText(): string {
    return QZTools.format('当前状态：%s', this.bEnabled ? '开启' : '关闭');
  }

  private switchText(): string {
    return this.bEnabled ? '关闭日志' : '开启日志';
  }

  /**
   * Wrappers already installed stay in place and go on recording after switching off, which is why
   * both messages ask for a restart.
   */
  private toggle(): void {
    const panel = sdkManager().moduleCheckerManager;
    this.bEnabled = !this.bEnabled;
    this.saveRecord();
    if (this.bEnabled) {
      const steps = [
        '1. 请先重置游戏存档',
        '2. 开始游戏后按照新手引导进行游戏',
        '3. 新手引导结束后，将所有功能开启一遍',
        '4. 进入金手指界面点击“下载日志”',
      ];
      panel.alertPrompt('提示', '已开启资源加载日志，请使用浏览器F5重启游戏。\n', 'ok', () =>
        panel.alertPrompt('注意事项', steps.map((step) => `${step}\n`).join(''), '好的'),
      );
    } else {
      panel.showMsgTip('资源加载日志已关闭，重启游戏生效');
    }
    // The names are those given in `loadModuleCheckerConfig`; they must agree for the open panel
    // to show the new state.
    panel.setItemText('buttonResLogEnabled', this.switchText());
    panel.setItemText('labelResLogEnabled', this.stateText());
  }

  private download(): void {
    const panel = sdkManager().moduleCheckerManager;
    if (!this.bEnabled) {
      panel.showMsgTip('资源加载日志未开启，请先开启');
      return;
    }
    // Reached with the switch on, yet there may be no log: the switch was turned on during this
    // run, or the host offered no loader.
    const lines = this.reportResLoadLog()
      ? [
          '日志已生成，有两种方法配置reslog：',
          '1. 将下载的res_log文件保存到client/settings/res_log.json',
          '2. 手动将console的输出，拷贝到res_log.json中',
        ]
      : ['没有生成日志：本次运行没有记录资源加载。'];
    panel.alertPrompt('提示', lines.join('\n'), '好的');
  }
}

function recordKey(): string {
  return QZTools.format('QZResLogTracer_record_%d', QZConfig.getText('s_sdk_cop_game_id'));
}
