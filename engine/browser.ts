// The page: a canvas that fills the window, the frame loop, fingers and keys, and fields to type into.

import { Camera } from './camera.ts';
import { pacer } from './clock.ts';
import { EditBox } from './controls/edit-box.ts';
import { director } from './director.ts';
import { display } from './display.ts';
import { engine } from './engine.ts';
import { openFilm } from './film.ts';
import { dropKnownGlyphs, missingGlyphs } from './fonts.ts';
import { setHost, type Host, type TypingField } from './host.ts';
import { input } from './input.ts';
import { Label } from './label.ts';
import type { Scene } from './node.ts';
import { PageRenderer } from './render/renderer.ts';
import { RichText } from './rich-text.ts';
import { game } from './system.ts';
import { cssFont } from './text/measure.ts';
import { forgetWidths, measureOnPage } from './text/page-measure.ts';
import { isWithinReach, touches } from './touch.ts';
import type { Rect, Vec2 } from './values.ts';

/** Milliseconds that the browser has to give a lost picture back. */
const PATIENCE = 5000;
/** More pixels than this cost time and nobody sees them. */
const SHARPEST = 2;
/** Browsers tell of a pinch on a trackpad as of a wheel that turns very little while the control key is down. */
const PINCH = 10;
/** Milliseconds in which the keyboard of a phone goes away. */
const KEYBOARD_LEAVES = 700;
/** Milliseconds in which a browser that has a page to go back to sets out for it. */
const SETS_OUT = 500;
/** The page's own entry in the browser's history, which the way back meets first. */
const THRESHOLD = 'threshold';

let canvas: HTMLCanvasElement;
let renderer: PageRenderer;

/** Makes the scene layer draw on this page. Scenes may run before and after. */
export async function openPage(): Promise<void> {
  canvas = document.createElement('canvas');
  canvas.style.cssText = 'position:fixed;left:0;top:0;touch-action:none';
  document.body.append(canvas);
  renderer = await PageRenderer.on(canvas);
  setHost(pageHost());
  measureOnPage();
  document.fonts.addEventListener('loadingdone', () => (fontsCame = true));
  display.on('fit', fitCanvas);
  followWindow();
  followContext();
  followPointers();
  followWayBack();
  renderer.show(director.scene);
  engine.renderer = renderer;
  renewTexts();
  const pace = pacer();
  let last = performance.now();
  const loop = (now: number): void => {
    requestAnimationFrame(loop);
    if (fontsCame) takeFonts();
    if (outdated.size > 0) renewSome();
    engine.frame(pace(Math.max(0, now - last) / 1000));
    last = now;
  };
  requestAnimationFrame(loop);
}

// ---- fonts

let fontsCame = false;

/** Characters of texts that are drawn anew in a frame. */
const RENEWED = 30;
/** Texts with characters whose font has come. The next font may come before all are drawn anew. */
const outdated = new Set<Label | RichText>();

const textsOf = (scene: Scene | null): (Label | RichText)[] =>
  scene ? [...scene.getComponentsInChildren(Label), ...scene.getComponentsInChildren(RichText)] : [];

/** New fonts have characters of other widths. */
function renewTexts(): void {
  forgetWidths();
  renderer.redrawText();
  for (const text of textsOf(director.scene)) text.updateSize();
}

/** Mostly a font is there for a few characters, which few texts show. */
function takeFonts(): void {
  fontsCame = false;
  forgetWidths(missingGlyphs);
  renderer.forgetLetters(missingGlyphs);
  for (const text of textsOf(director.scene))
    if (text.chars.some((char) => missingGlyphs.has(char))) outdated.add(text);
  dropKnownGlyphs();
}

/** The others keep their old characters until then. */
function renewSome(): void {
  renderer.hurry();
  let left = RENEWED;
  for (const text of outdated) {
    if (left <= 0) return;
    outdated.delete(text);
    if (text.isValid) text.updateSize();
    left -= text.chars.length;
  }
}

// ---- window

/** A hidden element as wide as what notches and rounded corners take at this side. */
function probe(side: string): HTMLElement {
  const element = document.createElement('div');
  element.style.cssText = `position:fixed;visibility:hidden;pointer-events:none;width:env(safe-area-inset-${side},0px)`;
  document.body.append(element);
  return element;
}

function followWindow(): void {
  const probes = ['left', 'right', 'top', 'bottom'].map(probe);
  const fit = (): void => {
    if (isKeyboardThere()) return;
    push(0);
    const pixelRatio = Math.min(devicePixelRatio, SHARPEST);
    const [left = 0, right = 0, top = 0, bottom = 0] = probes.map((element) => element.getBoundingClientRect().width);
    display.setFrame({ width: innerWidth, height: innerHeight, pixelRatio, insets: { left, right, top, bottom } });
  };
  addEventListener('resize', fit);
  // A phone that is turned by half a circle has its notch at the other side, and a window of the same size.
  const notches = new ResizeObserver(fit);
  for (const element of probes) notches.observe(element);
  // A window that is moved to a sharper screen keeps its size, too.
  const followScreen = (): void => {
    fit();
    matchMedia(`(resolution: ${devicePixelRatio}dppx)`).addEventListener('change', followScreen, { once: true });
  };
  followScreen();
  document.addEventListener('visibilitychange', () => game.tell(document.hidden ? 'hide' : 'show'));
  addEventListener('keyup', (event) => {
    // Typed words are no commands.
    if (!EditBox.current) input.keyUp(event.keyCode);
  });
}

/** Runs from the end of typing until the keyboard has gone. */
let leaving: ReturnType<typeof setTimeout> | undefined;

/** In many browsers the keyboard of a phone takes half the window. */
function isKeyboardThere(): boolean {
  const { width, height } = display.frameSize;
  return (EditBox.current !== null || leaving !== undefined) && innerWidth === width && innerHeight < height;
}

/** How far the game is pushed up, so that the player sees above the keyboard what he types. */
let pushed = 0;

function push(by: number): void {
  pushed = by;
  canvas.style.top = `${-by}px`;
}

/** Brings this height of the game into what the keyboard leaves, with more room below it: there are the buttons. */
function pushUp(middle: number): void {
  const covered = isKeyboardThere() ? display.frameSize.height - innerHeight : 0;
  // Some browsers have pushed the page up themselves.
  const { offsetTop = 0 } = globalThis.visualViewport ?? {};
  push(Math.max(0, Math.min(covered, middle - innerHeight / 3) - offsetTop));
}

function fitCanvas(): void {
  const { frameSize, canvasSize } = display;
  renderer.resize(Math.round(canvasSize.width), Math.round(canvasSize.height), display.scaleX);
  canvas.style.width = `${frameSize.width}px`;
  canvas.style.height = `${frameSize.height}px`;
}

/** Units of the page for each design unit. */
const pageScale = (): number => display.scaleX / display.pixelRatio;

/** The graphics card may take all pictures away. When they don't come back, the page starts anew. */
function followContext(): void {
  let timer: ReturnType<typeof setTimeout>;
  const wait = (): void => void (timer = setTimeout(() => (document.hidden ? wait() : location.reload()), PATIENCE));
  canvas.addEventListener('webglcontextlost', wait);
  canvas.addEventListener('webglcontextrestored', () => clearTimeout(timer));
}

// ---- fingers

function worldPoint({ clientX, clientY }: MouseEvent): Vec2 {
  const scale = pageScale();
  const point = { x: clientX / scale, y: (display.frameSize.height - clientY - pushed) / scale };
  return Camera.main?.screenToWorld(point) ?? point;
}

function followPointers(): void {
  const listen = <K extends keyof HTMLElementEventMap>(type: K, act: (event: HTMLElementEventMap[K]) => void) =>
    canvas.addEventListener(type, act, { passive: false });
  listen('pointerdown', (event) => {
    event.preventDefault();
    if (event.button !== 0) return;
    canvas.setPointerCapture(event.pointerId);
    EditBox.current?.blur();
    touches.down(event.pointerId, worldPoint(event));
  });
  listen('pointermove', (event) => touches.move(event.pointerId, worldPoint(event)));
  listen('pointerup', (event) => {
    if (event.button === 0) touches.up(event.pointerId, worldPoint(event));
  });
  listen('pointercancel', (event) => touches.cancel(event.pointerId));
  listen('contextmenu', (event) => event.preventDefault());
  listen('wheel', (event) => {
    event.preventDefault();
    const turn = event.ctrlKey ? event.deltaY * PINCH : event.deltaY;
    touches.wheel(-turn, worldPoint(event), -event.deltaX);
  });
}

// ---- the way back

/**
 * The browser's button, and the gesture of a phone, go back by one entry without a question. So the page has two of them;
 * browsers count the second one only when the player has touched the page before.
 */
function followWayBack(): void {
  canvas.addEventListener('click', () => {
    if (history.state !== THRESHOLD) history.pushState(THRESHOLD, '');
  });
  addEventListener('popstate', () => {
    if (history.state !== THRESHOLD) game.tell('back');
  });
}

/** To where the player came from. */
function goBack(): void {
  history.go(history.state === THRESHOLD ? -2 : -1);
  const timer = setTimeout(() => location.replace('about:blank'), SETS_OUT);
  addEventListener('beforeunload', () => clearTimeout(timer));
}

// ---- typing

const css = (color: number): string => `#${color.toString(16).padStart(6, '0')}`;

/** Keeps a page element over the box of an edit box. */
function place(element: HTMLElement, { node, font, fontSize, textColor }: EditBox): void {
  const scale = pageScale();
  const box = node.getBoundingBoxToWorld();
  const corner = Camera.main?.worldToScreen(box) ?? box;
  const top = display.frameSize.height - (corner.y + box.height) * scale;
  pushUp(top + (box.height * scale) / 2);
  const size = (fontSize * scale * box.width) / (node.width || 1);
  Object.assign(element.style, {
    left: `${corner.x * scale}px`,
    top: `${top - pushed}px`,
    width: `${box.width * scale}px`,
    height: `${box.height * scale}px`,
    font: cssFont({ font, fontSize, bold: false }, size),
    color: css(textColor),
  });
}

function openField(box: EditBox): TypingField {
  const element = document.createElement(box.multiline ? 'textarea' : 'input');
  element.style.cssText =
    'position:fixed;box-sizing:border-box;margin:0;border:0;padding:0;outline:0;background:none;resize:none';
  element.value = box.string;
  // Anna and anna are two logins, and a phone would write the first for whoever types the second.
  element.autocapitalize = 'none';
  const follow = (): void => {
    place(element, box);
    // It stands above the canvas, and so above whatever opens over the box.
    element.style.opacity = isWithinReach(box.node) ? '' : '0';
  };
  engine.on('after-update', follow, element);
  follow();
  document.body.append(element);
  element.focus();
  // While an input method composes, the text is not the player's yet.
  element.addEventListener('input', (event) => {
    if (!(event as InputEvent).isComposing) box.typed(element.value);
  });
  element.addEventListener('compositionend', () => box.typed(element.value));
  element.addEventListener('blur', () => box.blur());
  element.addEventListener('keydown', (event) => {
    const { key, isComposing } = event as KeyboardEvent;
    if (isComposing) return;
    if (key === 'Escape') box.blur();
    if (key === 'Enter' && !box.multiline) box.submit();
  });
  element.addEventListener('keyup', (event) => event.stopPropagation());
  return {
    show(text) {
      if (element.value !== text) element.value = text;
    },
    close() {
      engine.off('after-update', follow, element);
      box.typed(element.value);
      element.remove();
      clearTimeout(leaving);
      leaving = setTimeout(() => {
        leaving = undefined;
        dispatchEvent(new UIEvent('resize'));
      }, KEYBOARD_LEAVES);
    },
  };
}

// ---- what the program asks of the page

function pageHost(): Host {
  let battery = 1;
  const { getBattery } = navigator as { getBattery?: () => Promise<EventTarget & { level: number }> };
  void getBattery?.call(navigator).then((state) => {
    const read = (): void => void (battery = state.level);
    state.addEventListener('levelchange', read);
    read();
  });
  return {
    battery: () => battery,
    store: () => localStorage,
    capture,
    openField,
    openFilm,
    restart: () => location.reload(),
    // A tab that the player opened cannot be closed from here: he leaves the game for the page before, or an empty one.
    end() {
      close();
      goBack();
    },
  };
}

/** The canvas keeps its picture only until the browser shows it, so it is drawn again for this. */
async function capture({ x, y, width, height }: Rect): Promise<Blob | null> {
  const scale = display.scaleX;
  const copy = document.createElement('canvas');
  copy.width = Math.round(width * scale);
  copy.height = Math.round(height * scale);
  renderer.drawNow();
  copy.getContext('2d')!.drawImage(canvas, -x * scale, (y + height) * scale - canvas.height);
  return new Promise((done) => copy.toBlob(done, 'image/png'));
}
