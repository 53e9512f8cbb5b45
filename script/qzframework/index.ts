/** The runtime's door: messages, managers, timers, tables, the save record, components and small tools. */

export type { Row } from './cfg/accessors';
export { cfgOwners } from './cfg/cfgOwners';
export { AD_EVENT_ID, ANIMATION_ID, LIGHT_MAP, MODEL_ID } from './cfg/ids';
export { mgrAlu } from './cfg/mgrAlu';
export { mgrCfg } from './cfg/mgrCfg';
export { mgrWordFilter } from './cfg/mgrWordFilter';
export { rowsOf } from './cfg/rows';
export type { TableName } from './cfg/tasks';
export { isSeen } from './component/Arrive';
export { CameraFollow, E_CAMERA_MODE, type Numbers3 } from './component/CameraFollow';
export { CustomLayout } from './component/CustomLayout';
export { LookAtCamera } from './component/LookAtCamera';
export type { Extendable } from './component/messaging';
export { Script2DEvent, Script2dEvent } from './component/messaging';
export { QZCheckBox } from './component/QZCheckBox';
export { QZPROGRESSBAR_STYLE, QZProgressBar } from './component/QZProgressBar';
export { QZSkeleton } from './component/QZSkeleton';
export { ScaleButton } from './component/ScaleButton';
export { Sprite3DEvent } from './component/Sprite3DEvent';
export { Const } from './const';
export { CustomTween } from './customTween';
export { drawing, useDrawing } from './drawing';
export { format } from './format';
export { FSMObject } from './fsmObject';
export type { GotItemContext, GotItemTipData } from './gotItemQueues';
export { Layout } from './layout';
export { Manager } from './manager';
export { mgrLoader } from './mgrLoader';
export { mgrRecord } from './mgrRecord';
export { mgrSound } from './mgrSound';
export { type ListenerMap, type Message, type MessageName, type Messages, MsgHandler } from './msgHandler';
export { keepInFile } from './saveLink';
export { type Reader, stored } from './stored';
export { type Task, TaskManager } from './taskManager';
export { Timer } from './timer';
export { Tools } from './tools';
export { _setDebugTime, delta, isOneDay, time } from './tools/clock';
export { forEachMap, generateUUID, random, sortArrayByField } from './tools/collections';
export { loadAdImg, loadImg } from './tools/images';
export { findChild, findNode, link2Node, setSprite3dLayer, syncNodeA2NodeB } from './tools/nodes3d';
export { calcWheelTarget, pickOne, RoundTableProbability } from './tools/odds';
export { decodeTexture, encodeTexture, takeAPhoto } from './tools/photo';
export { center, isContain, layoutH, layoutV, vCenter, widget } from './tools/placement';
export {
  active3dObjectRayCheck,
  castRayFromScreenPos,
  type HitResult,
  unactive3dObjectRayCheck,
} from './tools/rays';
export { ConvertToScreenPos, forward, nodeDistance, syncNodeWith3DPos } from './tools/space';
export { toolsState } from './tools/state';
export { formatFullTime, formatTime, getBigNumberStr } from './tools/text';
export {
  registerAsHSlider,
  registerKnob,
  registerTouchHander,
  type TouchInfo,
  unRegisterTouchHander,
} from './tools/touch';
export { clamp, getType, parseJson } from './values';
