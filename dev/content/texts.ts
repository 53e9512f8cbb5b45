/*
 * Goes through the text columns that LIMITS names and hands each filled one to a visitor, with its
 * place and its limit. checkTexts is such a visitor and turns what it sees into findings. As
 * tableTexts judges nothing itself, other code can walk the same texts for another purpose.
 */
import type { TableName } from '../../script/qzframework/cfg/tasks';
import type { Finding } from './finding';
import { eachRow } from './references';

/** Texts that players read, with the number of characters that fit where they stand. */
const LIMITS: [TableName, Record<string, number>][] = [
  ['part_db', { name: 6, desc: 18 }],
  ['stage_db', { name: 10, desc: 44 }],
  ['movie_db', { content: 28, desc: 8 }],
  ['story_db', { title: 10 }],
  ['barrage_db', { content: 7 }],
  ['guide_db', { tipContent: 24 }],
  ['food_db', { name: 6, desc: 18 }],
  ['item_template_db', { name: 8, desc: 22 }],
  ['monster_db', { name: 8, specialTaskDesc: 42 }],
  ['task_db', { desc: 10 }],
  ['task_round_db', { name: 10 }],
  ['dance_action_db', { name: 8 }],
  ['can_select_music_game_db', { name: 8 }],
  ['dance_preview_db', { name: 8 }],
  ['suit_db', { name: 8 }],
  ['companion_db', { name: 6, desc: 18 }],
  ['question_db', { title: 14 }],
  ['bubble_stage_db', { name: 8 }],
  ['random_name_db', { word1: 4, word2: 4, word3: 4 }],
];

/** Every text of the tables that players read. */
export function tableTexts(visit: (text: string, where: string, limit: number) => void): void {
  for (const [name, columns] of LIMITS) {
    eachRow(name, (row, key) => {
      for (const [column, limit] of Object.entries(columns)) {
        // An empty cell is passed over, so a text that is absent gives no finding here.
        if (row[column]) visit(row[column], `${name} ${key}, ${column}`, limit);
      }
    });
  }
}

export function checkTexts(): Finding[] {
  const found: Finding[] = [];
  tableTexts((text, where, limit) => {
    if (text !== text.trim()) found.push(`${where}: a blank at an end`);
    // Blanks at the ends count too, and one text can give both findings. In part_db a name of 7
    // characters is reported, one of 6 is not.
    if (text.length > limit) found.push(`${where}: ${text.length} characters in place of ${limit}: ${text}`);
  });
  return found;
}
