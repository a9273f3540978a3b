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

/** Without its WebGL context for so long, the page reloads. */
const CONTEXT_LOST_MS = 5000;
/** The highest pixel ratio that is drawn. More costs time and can't be seen. */
const MAX_PIXEL_RATIO = 2;
/** Browsers report a pinch on a trackpad as wheel events with the control key and very small steps: this enlarges them. */
const PINCH = 10;
/** How long the keyboard of a phone takes to close. */
const KEYBOARD_CLOSES_MS = 700;
/** If the page is still open after this, the browser had no page to go back to. */
const GO_BACK_MS = 500;
/** The state of a second history entry: the back button leaves this one first, and the game hears of it. */
const THRESHOLD = 'threshold';

let canvas: HTMLCanvasElement;
let renderer: PageRenderer;

/** Makes the engine draw on this page. Scenes may run before. */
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

/** How many characters of outdated texts are drawn again in a frame. */
const RENEWED = 30;
/** Texts that show characters whose font has loaded since. */
const outdated = new Set<Label | RichText>();

const textsOf = (scene: Scene | null): (Label | RichText)[] =>
  scene ? [...scene.getComponentsInChildren(Label), ...scene.getComponentsInChildren(RichText)] : [];

/** Measures and draws all texts again, since characters of a new font have other widths. */
function renewTexts(): void {
  forgetWidths();
  renderer.redrawText();
  for (const text of textsOf(director.scene)) text.updateSize();
}

/** A font has loaded: finds the texts that show its characters. Mostly these are few. */
function takeFonts(): void {
  fontsCame = false;
  forgetWidths(missingGlyphs);
  renderer.forgetLetters(missingGlyphs);
  for (const text of textsOf(director.scene))
    if (text.chars.some((char) => missingGlyphs.has(char))) outdated.add(text);
  dropKnownGlyphs();
}

/** Draws some outdated texts again. The others follow in the next frames. */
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

/** A hidden element as wide as the safe-area inset of a side: the room that notches and rounded corners take. */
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
    const pixelRatio = Math.min(devicePixelRatio, MAX_PIXEL_RATIO);
    const [left = 0, right = 0, top = 0, bottom = 0] = probes.map((element) => element.getBoundingClientRect().width);
    display.setFrame({ width: innerWidth, height: innerHeight, pixelRatio, insets: { left, right, top, bottom } });
  };
  addEventListener('resize', fit);
  // Turning a phone by 180 degrees moves its notch to the other side, without a resize event.
  const notches = new ResizeObserver(fit);
  for (const element of probes) notches.observe(element);
  // Moving the window to a screen with another pixel ratio sends no resize event either.
  const followScreen = (): void => {
    fit();
    matchMedia(`(resolution: ${devicePixelRatio}dppx)`).addEventListener('change', followScreen, { once: true });
  };
  followScreen();
  document.addEventListener('visibilitychange', () => game.tell(document.hidden ? 'hide' : 'show'));
  addEventListener('keyup', (event) => {
    // Keys typed into a text field are no commands.
    if (!EditBox.current) input.keyUp(event.keyCode);
  });
}

/** Runs from the end of typing until the keyboard has closed. */
let leaving: ReturnType<typeof setTimeout> | undefined;

/** In many browsers the keyboard of a phone shrinks the window, which must not resize the game. */
function isKeyboardThere(): boolean {
  const { width, height } = display.frameSize;
  return (EditBox.current !== null || leaving !== undefined) && innerWidth === width && innerHeight < height;
}

/** How far the game is moved up, so that the text field stays visible above the keyboard. */
let pushed = 0;

function push(by: number): void {
  pushed = by;
  canvas.style.top = `${-by}px`;
}

/** Moves the game up until this height is visible above the keyboard, with more room below it for the buttons. */
function pushUp(middle: number): void {
  const covered = isKeyboardThere() ? display.frameSize.height - innerHeight : 0;
  // Some browsers move the page up themselves.
  const { offsetTop = 0 } = globalThis.visualViewport ?? {};
  push(Math.max(0, Math.min(covered, middle - innerHeight / 3) - offsetTop));
}

function fitCanvas(): void {
  const { frameSize, canvasSize } = display;
  renderer.resize(Math.round(canvasSize.width), Math.round(canvasSize.height), display.scaleX);
  canvas.style.width = `${frameSize.width}px`;
  canvas.style.height = `${frameSize.height}px`;
}

/** CSS pixels for each design unit. */
const pageScale = (): number => display.scaleX / display.pixelRatio;

/** The browser may drop the WebGL context, and with it all pictures. If it isn't restored, the page reloads. */
function followContext(): void {
  let timer: ReturnType<typeof setTimeout>;
  const wait = (): void =>
    void (timer = setTimeout(() => (document.hidden ? wait() : location.reload()), CONTEXT_LOST_MS));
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

// ---- back button

/**
 * The back button leaves a page without asking. So the page adds a second entry to the history, and going back from that one
 * only tells the game. Browsers ignore entries that were added before the player touched the page.
 */
function followWayBack(): void {
  canvas.addEventListener('click', () => {
    if (history.state !== THRESHOLD) history.pushState(THRESHOLD, '');
  });
  addEventListener('popstate', () => {
    if (history.state !== THRESHOLD) game.tell('back');
  });
}

/** Goes to the page that the player came from. */
function goBack(): void {
  history.go(history.state === THRESHOLD ? -2 : -1);
  const timer = setTimeout(() => location.replace('about:blank'), GO_BACK_MS);
  addEventListener('beforeunload', () => clearTimeout(timer));
}

// ---- typing

const css = (color: number): string => `#${color.toString(16).padStart(6, '0')}`;

/** Lays an HTML field over the box of an edit box. */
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
  // Login names are case-sensitive, and phones would begin them with a capital.
  element.autocapitalize = 'none';
  const follow = (): void => {
    place(element, box);
    // It lies above the canvas, so it hides itself when a dialog opens over the edit box.
    element.style.opacity = isWithinReach(box.node) ? '' : '0';
  };
  engine.on('after-update', follow, element);
  follow();
  document.body.append(element);
  element.focus();
  // While an input method composes characters, the text is not final.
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
      }, KEYBOARD_CLOSES_MS);
    },
  };
}

// ---- the host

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
    // Scripts can't close a tab that the player opened, so it goes back to the page before, or to an empty one.
    end() {
      close();
      goBack();
    },
  };
}

/** Draws the scene again first: the browser clears the canvas once it has shown it. */
async function capture({ x, y, width, height }: Rect): Promise<Blob | null> {
  const scale = display.scaleX;
  const copy = document.createElement('canvas');
  copy.width = Math.round(width * scale);
  copy.height = Math.round(height * scale);
  renderer.drawNow();
  copy.getContext('2d')!.drawImage(canvas, -x * scale, (y + height) * scale - canvas.height);
  return new Promise((done) => copy.toBlob(done, 'image/png'));
}
