/** The view framework's door: bases of views, the director, tips, lists and the tutorial. */

export { breakLine } from './breakLine';
export { CellView } from './cellView';
export { DialogBase } from './dialogBase';
export { frameworkViews } from './frameworkViews';
export { flyIcons } from './iconFlight';
export { chooseTab } from './kit';
export { mgrDebug } from './mgrDebug';
export { mgrDirector } from './mgrDirector';
export { mgrGuide } from './mgrGuide';
export { mgrTip } from './mgrTip';
export { type Neighbours, neighbours } from './neighbours';
export { ReuseList } from './reuseList';
export { ReuseListItem } from './reuseListItem';
export { nodeNames, type OpenedView, SceneBase, ViewBase, type ViewContext } from './viewBase';
export { type Point, placeUnder, stagePointOf, withModel } from './viewModels';
export {
  type ContextArg,
  type ContextOf,
  type DialogName,
  newView,
  registerViews,
  require,
  type SceneName,
  type ViewName,
  type WayBack,
} from './viewRegistry';
export { vTopBar } from './vTopBar';
