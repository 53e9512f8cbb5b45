/*
 * Walks each story from its first line with a stack of waiting ids, follows its answers or its
 * next line, and gathers findings on the way. The set of reached ids is shared by the stories, so
 * a line to which two of them lead is judged once. The last pass over story_play_db looks into the
 * same set, so it must come after the walk.
 */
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
      // Id 0 ends a story. Skipping ids that were reached also lets the walk end where lines form
      // a circle.
      if (id === 0 || reached.has(id)) continue;
      reached.add(id);
      const step = mgrCfg.get_from_story_play_db(id);
      if (!step) continue;
      const answers = step.canSelectMovieIds;
      if (answers.length > 0) {
        const texts = answers.map((answer) => mgrCfg.get_from_movie_db(answer, 'desc'));
        if (answers.length !== 2 || !texts.every(Boolean))
          found.push(
            `story_play_db ${id}, canSelectMovieIds: needs two lines, each with the answer in its desc (movie_db)`,
          );
        // At a choice the walk goes on with the answers alone; nextMovieId is not followed.
        waiting.push(...answers);
        continue;
      }
      const line = mgrCfg.get_from_movie_db(id);
      const hasPortrait = line && (line.rolePic || line.spineId);
      if (!line?.name || !line.content || !hasPortrait || !['LEFT', 'RIGHT'].includes(line.dir)) {
        found.push(
          `movie_db ${id}: needs name, content, a portrait (rolePic or spineId), and LEFT or RIGHT in dir`,
        );
      }
      if (line && line.scale <= 0)
        found.push(`movie_db ${id}, scale: ${line.scale} hides the portrait; 1 is its own size`);
      // Ids must grow along nextMovieId: from 105, a next line of 105 or 104 is reported, and 0 is
      // the end.
      if (step.nextMovieId !== 0 && step.nextMovieId <= id)
        found.push(`story_play_db ${id}, nextMovieId: goes back to ${step.nextMovieId}`);
      waiting.push(step.nextMovieId);
    }
  }
  mgrCfg.forDb_from_story_play_db((key) => {
    if (!reached.has(Number(key))) found.push(`story_play_db ${key}: no story and no line leads there`);
  });
  return found;
}
