/** Without a graphics card one photo takes longer than a hundred touches. All else of drawing still runs. */
export function leaveOutPixels(): void {
  const calls = [
    'drawArrays',
    'drawElements',
    'drawArraysInstanced',
    'drawElementsInstanced',
    'readPixels',
    'blitFramebuffer',
    'clear',
  ];
  for (const call of calls) Object.assign(WebGL2RenderingContext.prototype, { [call]() {} });
}
