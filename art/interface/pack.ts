export type Box = { width: number; height: number };
export type Place = { x: number; y: number };
type Rect = Box & Place;

/**
 * Places boxes in a sheet of the given width, each where it lies highest, largest first.
 * Free space is kept as all largest empty rectangles, which may overlap.
 * Boxes that find no room below `limit` come back without a place.
 */
export function pack(
  boxes: Box[],
  width: number,
  limit: number,
): { places: (Place | undefined)[]; height: number } {
  const order = boxes.map((_, index) => index);
  order.sort((a, b) => boxes[b].height - boxes[a].height || boxes[b].width - boxes[a].width);
  const places: (Place | undefined)[] = boxes.map(() => undefined);
  let free: Rect[] = [{ x: 0, y: 0, width, height: limit }];
  let height = 0;
  for (const index of order) {
    const box = boxes[index];
    const fitting = free.filter((room) => room.width >= box.width && room.height >= box.height);
    const room = fitting.sort((a, b) => a.y + box.height - (b.y + box.height) || a.x - b.x)[0];
    if (!room) continue;
    const used = { x: room.x, y: room.y, width: box.width, height: box.height };
    places[index] = { x: used.x, y: used.y };
    height = Math.max(height, used.y + used.height);
    free = withoutInner(free.flatMap((rest) => cut(rest, used)));
  }
  return { places, height };
}

/** What is left of a free rectangle beside, above and below a used one. */
function cut(room: Rect, used: Rect): Rect[] {
  const right = room.x + room.width;
  const bottom = room.y + room.height;
  const usedRight = used.x + used.width;
  const usedBottom = used.y + used.height;
  if (used.x >= right || usedRight <= room.x || used.y >= bottom || usedBottom <= room.y) return [room];
  const rest: Rect[] = [];
  if (used.x > room.x) rest.push({ ...room, width: used.x - room.x });
  if (usedRight < right) rest.push({ ...room, x: usedRight, width: right - usedRight });
  if (used.y > room.y) rest.push({ ...room, height: used.y - room.y });
  if (usedBottom < bottom) rest.push({ ...room, y: usedBottom, height: bottom - usedBottom });
  return rest;
}

function withoutInner(rooms: Rect[]): Rect[] {
  const holds = (outer: Rect, inner: Rect) =>
    outer.x <= inner.x &&
    outer.y <= inner.y &&
    outer.x + outer.width >= inner.x + inner.width &&
    outer.y + outer.height >= inner.y + inner.height;
  return rooms.filter(
    (room, at) =>
      !rooms.some(
        (other, index) => index !== at && holds(other, room) && (index < at || !holds(room, other)),
      ),
  );
}
