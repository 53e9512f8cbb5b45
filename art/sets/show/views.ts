/*
 * Lists as plain data the pictures of each place: the models that form it, where the camera
 * stands, and where she and further models go. The constants hold model and light map pairs that
 * several views share, and bare coordinates that are mapped into props. sheet.ts walks through the
 * exported record, using its keys to choose places and to name the pictures, and page.ts loads and
 * places what each entry asks for.
 */
import type { SetView } from './page';

/**
 * The type keeps each pair a tuple; without it the entries would widen to string arrays and no
 * longer fit SetView.
 */
const hub: SetView['files'] = [
  ['map/map01_01', 'Lightmap1-0'],
  ['map/map01_day', 'Lightmap1-0'],
];
const show: SetView['files'] = [
  ['map/map01_01', 'Lightmap1-0'],
  ['map/map01_show', 'Lightmap1-1'],
];
const hall: SetView['files'] = [['map/map02', 'Lightmap2-0']];
const fight: SetView['files'] = [['prop/skyboxmap01', 'Lightmap4-0']];
/**
 * The # is filled in mesh by mesh when the set is loaded, so one entry covers several light maps.
 */
const room: SetView['files'] = [['map/map03_new', 'Lightmap3-#']];

/**
 * Pairs of x and z; the height is the same for all and is added below.
 */
const PLATES = [
  [-0.397, -0.778],
  [-0.17, -0.744],
  [-0.018, -0.573],
  [-0.012, -0.344],
  [-0.155, -0.164],
  [-0.38, -0.119],
  [-0.581, -0.228],
  [-0.665, -0.441],
  [-0.592, -0.659],
];
const FOOD = 'strawberry cupcake noodles bubbletea burger doughnut icecream cake pizza'.split(' ');
/**
 * Food and plates are matched by index, so both lists must stay equally long and in step: index 2
 * puts noodles at -0.018, 0.618, -0.573.
 */
const served = PLATES.map(([x, z], i) => ({ model: `food/shiwu_${FOOD[i]}`, at: [x, 0.618, z] }));
/**
 * Pairs of x and y, unlike the plates: these differ in height and share one depth.
 */
const SHELF = [
  [3.3, 0],
  [3.68, 0],
  [4.082, 0],
  [3.5, 0.211],
  [3.909, 0.211],
  [3.73, 0.46],
];
const packed = [
  { model: 'prop/orderBox1', at: [4.55, 0, 0] },
  { model: 'prop/orderBoxOperate', at: [4.55, 0.182, 0] },
  ...SHELF.map(([x, y]) => ({ model: 'prop/orderBoxOperate', at: [x, y, -1.149] })),
];

/** Every place as the game's cameras see it, and once from the side or from above. */
export const views: Record<string, SetView[]> = {
  hub: [
    { files: hub, scale: 0.8, camera: [44, 0, 1.2, 3.75, -3.34, 0], her: { at: [0, 0, 0] } },
    { files: hub, scale: 0.8, camera: [44, 1.85, 4.3, 4.1, -35.34, 24], her: { at: [0, 0, 0] } },
  ],
  show: [
    { files: show, scale: 0.8, camera: [60, 0, 1.6, 4.1, -15, 0], her: { at: [0, 0, 0] } },
    { files: show, scale: 0.8, camera: [60, -0.32, 1.09, 2.2, -7, -18], her: { at: [0, 0, 0] } },
  ],
  hall: [
    {
      files: hall,
      camera: [60, 0, 1.41, 4.67, -5.02, 0],
      her: { at: [0, 0, 0] },
      props: [{ model: 'prop/yinxiang', at: [1.12, 0, -0.75], turn: -30 }],
    },
    { files: hall, camera: [60, -1.51, 1.12, 3.1, -2, -26], her: { at: [0, 0, 0.35] } },
  ],
  room: [
    { files: room, camera: [30, -2.75, 1.09, 3.69, -2, 0], her: { at: [-2.829, 0.04, -0.645] } },
    {
      files: room,
      camera: [55, -0.263, 1.464, 1.17, -12.959, 0],
      her: { at: [-0.507, 0, -1.321], turn: 13.7 },
      props: served,
    },
    {
      files: room,
      camera: [50, 1.93, 1.032, 0.95, -7.5, 0],
      her: { at: [1.95, 0, -1.3], clip: 'pose_xiezi-pose_xiezi' },
      props: [{ model: 'prop/deskChair', at: [1.95, 0, -1.3] }],
    },
    {
      files: room,
      camera: [50, 4.93, 0.98, 2.46, -3, 10],
      her: { at: [3.62, 0, -1.88], turn: 17 },
      props: packed,
    },
  ],
  fight: [
    { files: fight, camera: [50, 8, 0.75, 3.16, 0, 0], props: [{ model: 'monster/mon08', at: [8, 0, 0] }] },
    { files: fight, camera: [50, 3.25, 0.83, 2.11, 1, 57], her: { at: [0, 0, 0], turn: 90 } },
    { files: fight, camera: [50, -1.6, 1.33, 4.3, -4, -24], her: { at: [0, 0, 0], turn: 90 } },
    {
      files: fight,
      camera: [50, 5, 0.6, 0, 0, -90],
      props: [{ model: 'monster/mon01', at: [8, 0, 0], turn: -90 }],
    },
  ],
};
