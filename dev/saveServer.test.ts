import { mkdir, mkdtemp, readFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { describe, expect, it } from 'vitest';
import { handleFrame } from './saveServer';

const frame = (value: unknown) => {
  const body = JSON.stringify(value);
  return `{"dataLength":${body.length}}${body}`;
};

describe('save server', () => {
  it('writes a data file and refuses everything else', async () => {
    const root = await mkdtemp(join(tmpdir(), 'save'));
    await mkdir(join(root, 'res/cfg'), { recursive: true });
    const save = (filePath: string, data: unknown = [{ name: '舞' }]) =>
      handleFrame(root, frame({ route: 'keepInFile', data: { filePath, data } }));
    await save('res/cfg/danceInfo.json');
    expect(JSON.parse(await readFile(join(root, 'res/cfg/danceInfo.json'), 'utf8'))).toEqual([
      { name: '舞' },
    ]);
    await expect(save('res/cfg/../../index.html')).rejects.toThrow('not a file');
    await expect(save('res/cfg/mergeForm.json')).rejects.toThrow('not a file');
    await expect(handleFrame(root, '{"dataLength":99}{}')).rejects.toThrow('announced 99');
  });
});
