import { bind, engine, Label, type TouchEvent } from '#engine';
import { sys } from '#client/core/data/SystemData.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { logger } from '#engine/log.ts';

const log = logger('debug');

const WINDOW = 30;
/** Components that take longer are listed. */
const SLOW = 2;

type Draw = (...words: never[]) => void;
const DRAWING = ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced'] as const;

/** Counts draw calls until the returned function is called. */
function countDrawCalls(count: () => void): () => void {
  if (!('WebGL2RenderingContext' in globalThis)) return () => {};
  const card = WebGL2RenderingContext.prototype as unknown as Record<string, Draw>;
  const own = DRAWING.map((name) => [name, card[name]!] as const);
  for (const [name, draw] of own) {
    card[name] = function (...words) {
      count();
      draw.apply(this, words);
    };
  }
  return () => {
    for (const [name, draw] of own) card[name] = draw;
  };
}

/** Shows what frames cost, as the average of the last ones. */
export class DebugFPSPanelUI extends XComponent {
  @bind(Label) label_cc_ms!: Label;
  @bind(Label) label_comp_ms!: Label;

  private frames = 0;
  private began = 0;
  private drawn = 0;
  private logic = 0;
  private render = 0;
  /** In the latest frame. */
  private drawCalls = 0;
  private stopCounting = (): void => {};
  /** Milliseconds by class. */
  private readonly costs = new Map<string, number>();

  override onLoad(): void {
    super.onLoad();
    NodeTool.onTouchMove(this.node, (touch: TouchEvent) => {
      const { x, y } = touch.getDelta();
      this.node.x += x;
      this.node.y += y;
    });
  }

  override onEnable(): void {
    engine.measure = (kind, target, ms) => {
      const name = target.constructor.name;
      if (kind === 'timer' && ms > SLOW) log.warn('this scheduler', name, `${ms.toFixed(1)}ms`);
      if (kind !== 'timer') this.costs.set(name, (this.costs.get(name) ?? 0) + ms);
    };
    this.stopCounting = countDrawCalls(() => this.drawCalls++);
    engine.on('before-update', () => (this.began = performance.now()), this);
    engine.on('before-draw', this.onDraw, this);
    engine.on('after-draw', this.onDrawn, this);
  }

  override onDisable(): void {
    engine.measure = undefined;
    this.stopCounting();
    for (const moment of ['before-update', 'before-draw', 'after-draw']) engine.off(moment, undefined as never, this);
  }

  private onDraw(): void {
    this.drawn = performance.now();
    this.logic += this.drawn - this.began;
    this.drawCalls = 0;
  }

  private onDrawn(dt: number): void {
    this.render += performance.now() - this.drawn;
    if (++this.frames === WINDOW) this.show(dt);
  }

  private show(dt: number): void {
    const mean = (ms: number): string => `${(ms / WINDOW).toFixed(1)}ms`;
    const slow = [...this.costs].filter(([, ms]) => ms / WINDOW > SLOW);
    this.label_comp_ms.string = [
      'Components',
      ...slow.map(([name, ms]) => `${name}: ${(ms / WINDOW).toFixed(2)}ms`),
    ].join('\n');
    this.label_cc_ms.string = [
      `Frame: ${mean(this.logic + this.render)}`,
      `Logic: ${mean(this.logic)}`,
      `Render: ${mean(this.render)}`,
      `Drawcalls: ${this.drawCalls}`,
      `FPS: ${(1 / dt).toFixed(1)}`,
      `DevLevel: ${sys.devLevel}`,
    ].join('\n');
    this.frames = this.logic = this.render = 0;
    this.costs.clear();
  }
}
