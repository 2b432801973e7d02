import { Canvas, FabricObject, FabricText, type Group, Point, util } from 'fabric';
import { floor as floorTexts } from '@/foundation/texts/floor';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { CanvasMetadata, CanvasObject, Canvas as Drawing } from '@/models/tables/canvas';
import * as furniture from '@/models/tables/furniture';
import { freePlace } from './freePlace';

// The page on which managers draw a room. The application opens it with a token that is good for this plan alone.

const texts = textsOf(floorTexts);
texts.setLanguage(navigator.language.slice(0, 2));

const MARGIN = 40;
/** All that is kept of a shape: the rest are defaults, and would make each plan ten times as long. */
const KEPT =
  `type visible left top width height scaleX scaleY angle originX originY radius rx ry path points fill stroke
  strokeWidth opacity text fontSize fontFamily fontWeight metadata`.split(/\s+/);

type Shape = FabricObject & { metadata?: CanvasMetadata | null };
// Without this, tables would lose their numbers when the drawing is saved.
FabricObject.customProperties = ['metadata'];

const byId = <Kind extends HTMLElement>(id: string) => document.getElementById(id) as Kind;
const [room, state, chosen, save] = ['room', 'state', 'chosen', 'save'].map(id => byId(id));
const label = byId<HTMLInputElement>('label');
const canvas = new Canvas('plan', { preserveObjectStacking: true, selection: false });

const say = (text: string) => {
  state.textContent = text;
};

const tidy = (shape: Record<string, unknown>): CanvasObject => ({
  ...(Object.fromEntries(
    KEPT.flatMap(name => (shape[name] == null ? [] : [[name, shape[name]]])),
  ) as unknown as CanvasObject),
  ...(Array.isArray(shape.objects) && { objects: shape.objects.map(tidy) }),
});
const read = (): Drawing => ({ objects: canvas.toJSON().objects.map(tidy) });

// What is not saved yet ------------------------------------------------------------------------------------------------

/** Where this browser keeps the drawing of whoever has left without saving it. */
let place = '';
/** What the room looked like when she began. */
let begun = '';

function handleOnChanged() {
  say(texts.floor_draw_unsaved);
  try {
    localStorage[place] = JSON.stringify({ begun, drawing: read() });
  } catch {
    // A browser that keeps nothing draws all the same.
  }
}

/** Unless a colleague has saved another one meanwhile. */
function findUnsaved(): Drawing | null {
  try {
    const left = JSON.parse(localStorage[place] ?? 'null');
    return left?.begun === begun ? left.drawing : null;
  } catch {
    return null;
  }
}

const forgetUnsaved = () => {
  try {
    delete localStorage[place];
  } catch {
    // Nothing was kept there.
  }
};

// The server ---------------------------------------------------------------------------------------------------------

let key = '';

async function ask(method: string, path: string, body: object) {
  const headers = { 'content-type': 'application/json', 'x-drawing-key': key };
  const answer = await fetch(`/floor-plans/${path}`, { method, headers, body: JSON.stringify(body) });
  const content = await answer.json();
  if (answer.status === 401) throw new Error(texts.floor_draw_expired);
  if (!answer.ok) throw new Error(content.reference === 'table/occupied' ? texts.floor_draw_seated : content.message);
  return content;
}

/** New tables have their numbers from now on. */
async function handleOnSave() {
  try {
    const { layout } = await ask('PUT', 'drawing', read());
    for (const [at, shape] of canvas.getObjects().entries()) shape.set('metadata', layout.objects[at].metadata);
    begun = JSON.stringify(layout);
    forgetUnsaved();
    say(texts.floor_draw_saved);
  } catch (failure) {
    say((failure as Error).message);
  }
}

// The drawing --------------------------------------------------------------------------------------------------------

/** The whole room in the middle of the page. */
function showWhole() {
  const { clientWidth: width, clientHeight: height } = room;
  canvas.setDimensions({ width, height });
  canvas.setViewportTransform([1, 0, 0, 1, 0, 0]);
  const boxes = canvas.getObjects().map(shape => shape.getBoundingRect());
  const reach = (from: 'left' | 'top', size: 'width' | 'height') => [
    Math.min(-200, ...boxes.map(box => box[from])) - MARGIN,
    Math.max(200, ...boxes.map(box => box[from] + box[size])) + MARGIN,
  ];
  const [[left, right], [top, bottom]] = [reach('left', 'width'), reach('top', 'height')];
  const scale = Math.min(width / (right - left), height / (bottom - top));
  const [x, y] = [width / 2 - (scale * (left + right)) / 2, height / 2 - (scale * (top + bottom)) / 2];
  canvas.setViewportTransform([scale, 0, 0, scale, x, y]);
}

async function add(made: CanvasObject) {
  const [shape] = await util.enlivenObjects<FabricObject>([made]);
  canvas.add(shape);
  canvas.setActiveObject(shape);
  if (!shape.isOnScreen() || shape.isPartiallyOnScreen()) showWhole();
  handleOnChanged();
}

/** As near as possible to where it was meant to stand, and on nothing else: what is covered can't be pressed. */
function addBeside(made: CanvasObject) {
  const { width = 0, height = 0, scaleX = 1, scaleY = 1 } = made;
  const size = { width: width * scaleX, height: height * scaleY };
  const all = canvas.getObjects().map(shape => shape.getBoundingRect());
  const [left, top] = freePlace([made.left ?? 0, made.top ?? 0], size, all);
  return add({ ...made, left, top });
}

/** The highest number in the other rooms. */
let lastNumber = 0;
/** The number after the last one. */
const nextLabel = () =>
  String(1 + Math.max(lastNumber, ...canvas.getObjects().map(shape => Number((shape as Shape).metadata?.label) || 0)));

/** Where somebody looks: in the middle of what she sees. */
const middle = () => {
  const { x, y } = new Point(room.clientWidth / 2, room.clientHeight / 2).transform(
    util.invertTransform(canvas.viewportTransform),
  );
  return [Math.round(x), Math.round(y)] as const;
};

const kinds = Object.entries(furniture.tableKinds) as [furniture.TableKindName, { seats: number }][];
const things: [name: string, make: (left: number, top: number) => CanvasObject][] = [
  ...kinds.map(([kind, { seats }]): (typeof things)[number] => [
    fillText(texts.floor_draw_table, { count: seats }),
    (left, top) => furniture.tableOf(kind, nextLabel(), left, top),
  ]),
  [texts.floor_draw_room, (left, top) => furniture.floor(left, top, 900, 424)],
  [texts.floor_draw_bar, (left, top) => furniture.counter(left, top, 50, 250)],
  [texts.floor_draw_window, (left, top) => furniture.pane(left, top, 96)],
  [texts.floor_draw_plant, (left, top) => furniture.plant(left, top)],
  [texts.floor_draw_word, (left, top) => furniture.word(left, top, texts.floor_draw_word)],
];
for (const [name, make] of things) {
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = `+ ${name}`;
  button.onclick = async () => {
    const made = make(...middle());
    if (name !== texts.floor_draw_room) return addBeside(made);
    // A room lies under everything that stands in it.
    await add(made);
    const shape = canvas.getActiveObject();
    if (shape) canvas.sendObjectToBack(shape);
  };
  byId('add').append(button);
}

// What is chosen -----------------------------------------------------------------------------------------------------

const textOf = (shape: Shape) =>
  shape instanceof FabricText
    ? shape
    : shape.metadata?.sizes && ((shape as Group).getObjects().at(-1) as FabricText | undefined);

function showChosen() {
  const shape = canvas.getActiveObject() as Shape | undefined;
  chosen.hidden = !shape;
  const text = shape && textOf(shape);
  label.hidden = !text;
  label.value = text?.text || '';
}

label.placeholder = texts.floor_draw_label;
label.setAttribute('aria-label', texts.floor_draw_label);
function handleOnLabel() {
  const shape = canvas.getActiveObject() as Shape | undefined;
  const text = shape && textOf(shape);
  if (!shape || !text) return;
  const { metadata } = shape;
  const fontSize = metadata ? furniture.sizeOfLabel(label.value, metadata.sizes?.tableWidth ?? 60) : text.fontSize;
  text.set({ text: label.value, fontSize });
  if (metadata) shape.set('metadata', { ...metadata, label: label.value });
  shape.set('dirty', true);
  canvas.requestRenderAll();
  handleOnChanged();
}
label.oninput = handleOnLabel;

byId('copy').textContent = texts.floor_draw_copy;
byId('copy').onclick = async () => {
  const shape = canvas.getActiveObject() as Shape | undefined;
  if (!shape) return;
  const made = tidy(shape.toObject());
  const { id, ...metadata } = made.metadata ?? {};
  const next = nextLabel();
  await addBeside({ ...made, ...(made.metadata && { metadata }) });
  if (!made.metadata) return;
  label.value = next;
  handleOnLabel();
};
byId('remove').textContent = texts.floor_draw_remove;
byId('remove').onclick = () => {
  canvas.remove(...canvas.getActiveObjects());
  canvas.discardActiveObject();
  handleOnChanged();
};
save.textContent = texts.word_save;
save.onclick = handleOnSave;

for (const event of ['selection:created', 'selection:updated', 'selection:cleared'] as const)
  canvas.on(event, showChosen);
canvas.on('object:modified', handleOnChanged);
window.addEventListener('resize', showWhole);

async function open() {
  const asked = Object.fromEntries(new URLSearchParams(location.search));
  // Nobody finds the token in the history of the browser.
  history.replaceState(null, '', location.pathname);
  try {
    const { externalToken, restaurantFloorplanId } = asked;
    const opened = await ask('POST', 'open', { externalToken, restaurantFloorplanId });
    key = opened.key;
    lastNumber = opened.lastNumber;
    document.title = opened.name;
    place = `drawing ${restaurantFloorplanId}`;
    begun = JSON.stringify(opened.layout);
    const unsaved = findUnsaved();
    await canvas.loadFromJSON(unsaved ?? opened.layout ?? { objects: [] });
    if (unsaved) say(texts.floor_draw_unsaved);
    // Whatever was added before the plan is here would be gone.
    save.hidden = false;
    byId('add').hidden = false;
  } catch (failure) {
    say((failure as Error).message);
  }
  showWhole();
}
open();
