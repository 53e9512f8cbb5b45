import { mgrCfg } from '../../script/qzframework/cfg/mgrCfg';
import { rowsOf } from '../../script/qzframework/cfg/rows';
import type { Finding } from './finding';

/** Stories: every line can be reached, none leads back, every spoken line has a speaker. */
export function checkStories(): Finding[] {
  const found: Finding[] = [];
  const reached = new Set<number>();
  for (const story of rowsOf('story_db')) {
    const waiting = [story.startMovieId];
    for (let id = waiting.pop(); id !== undefined; id = waiting.pop()) {
      if (id === 0 || reached.has(id)) continue;
      reached.add(id);
      const step = mgrCfg.get_from_story_play_db(id);
      if (!step) continue;
      const answers = step.canSelectMovieIds;
      if (answers.length > 0) {
        const texts = answers.map((answer) => mgrCfg.get_from_movie_db(answer, 'desc'));
        if (answers.length !== 2 || !texts.every(Boolean))
          found.push(`line ${id}: not two answers to choose from`);
        waiting.push(...answers);
        continue;
      }
      const line = mgrCfg.get_from_movie_db(id);
      const hasPortrait = line && (line.rolePic || line.spineId);
      if (!line?.name || !line.content || !hasPortrait || !['LEFT', 'RIGHT'].includes(line.dir)) {
        found.push(`line ${id}: speaker, words, portrait or side is missing`);
      }
      if (line && line.scale <= 0) found.push(`line ${id}: scale ${line.scale} hides the portrait`);
      if (step.nextMovieId !== 0 && step.nextMovieId <= id) found.push(`line ${id}: goes back`);
      waiting.push(step.nextMovieId);
    }
  }
  mgrCfg.forDb_from_story_play_db((key) => {
    if (!reached.has(Number(key))) found.push(`line ${key}: nobody reaches it`);
  });
  return found;
}
