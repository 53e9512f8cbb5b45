/** The graphics card forgets everything, and works again. */
export async function loseContext(canvas: HTMLCanvasElement): Promise<void> {
  const told = (name: string) => new Promise((done) => canvas.addEventListener(name, done, { once: true }));
  const loss = canvas.getContext('webgl2')!.getExtension('WEBGL_lose_context')!;
  const lost = told('webglcontextlost');
  loss.loseContext();
  await lost;
  const restored = told('webglcontextrestored');
  // Browsers give the context back only after the event of its loss is over.
  setTimeout(() => loss.restoreContext());
  await restored;
}
