/** Draws effects as sheets of pictures, each at four moments: npm run effects:sheet -- [part of the names] */
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { inStudio } from '../heroine/show/studio';
import { res } from '../interface/files';
import { dancing } from './dancing';
import { rooms } from './rooms';
import type { SheetOrder } from './sheetPage';
import { views } from './views';

const [wanted = ''] = process.argv.slice(2);
const folder = process.env.EFFECT_SHEETS ?? `${tmpdir()}/effect-sheets`;
mkdirSync(folder, { recursive: true });

/** Ends of names of effects that are large or small: how much is seen, in their own measure. */
const SPANS: [RegExp, number][] = [
  [/yinghua/, 10],
  [/xuyuanchi|box_flare|zajindan|giftbag_cc|hit_baoji|hit_start|zhunbei/, 7],
  [/baoxiang_loop|gongxihuode|qiandao_lh|shop_loop/, 5],
  [/^eff_ui_giftbag_glow|(box|renwu|yinxiang|photo)_glow$|e_hand|e_yinfu|e_zhoubisai|e_caidai/, 1.6],
  [/^e_phb|^e_wt|^e_skill|^e_fire/, 2.6],
  [/^map/, 5],
];

await inStudio<SheetOrder>(
  async (draw) => {
    for (const [name, group] of Object.entries({ views, dancing, rooms })) {
      const order: SheetOrder = {
        inRoom: group === rooms,
        effects: Object.keys(group)
          .filter((id) => id.includes(wanted))
          .map((id) => {
            const span = SPANS.find(
              ([pattern]) => pattern.test(id) && (group === rooms || !/glow/.test(pattern.source)),
            )?.[1];
            const moves =
              /"trail":/.test(readFileSync(`${res}effect/${id}.json`, 'utf8')) && !id.includes('mozhang');
            return { id, span: span ?? 2.5, moves };
          }),
      };
      if (order.effects.length === 0) continue;
      writeFileSync(`${folder}/${name}.png`, await draw(order));
      console.log(`${folder}/${name}.png`);
    }
  },
  'effects/sheetPage.ts',
  true,
);
