import {
  type Color,
  Component,
  type Node,
  type Sprite,
  type SpriteFrame,
  type TouchEvent,
  type Tween,
  tween,
  type Vec2,
} from '#engine';
import { Debounce } from '../../../shared/debounce.ts';
import { Throttle } from '../../../shared/throttle.ts';

export enum ButtonTweenType {
  Scale = 0,
}

export enum ButtonLimitType {
  None = 0,
  Throttle = 1,
  Debounce = 2,
}

/** `OutPressed` is also the state before the first click, after a cancel and while disabled. */
export enum ButtonState {
  None = 0,
  InPressed = 1,
  OutPressed = 2,
}

const EventType = {
  TOUCH_START: 'button-touch-start',
  TOUCH_MOVE: 'button-touch-move',
  TOUCH_END: 'button-touch-end',
  TOUCH_CANCEL: 'button-touch-cancel',
} as const;
type ButtonEvent = (typeof EventType)[keyof typeof EventType];
type Listener = (touch: TouchEvent) => void;

/** Minimum size of the touch area, in design units. */
const FINGER = 72;
/** While a finger moves, the touch area is checked again after this many pixels. */
const MOVE_STEP = 10;

/**
 * A button: sends touch events, limits how often it can be clicked, and shows a press by picture, colour or size. The click
 * sound is played by the caller.
 */
export class Button extends Component {
  static readonly EventType = EventType;

  _disable = false;
  /** The node whose box is the touch area; by default the button's node. */
  touch_node: Node | null = null;
  touch_limit = ButtonLimitType.None;
  limit_delay = 1000; // ms

  /** Changes `sprite_target`, by default the node's own sprite. */
  sprite_transition = false;
  _sprite_target: Sprite | null = null;
  _normal_sprite_frame: SpriteFrame | null = null;
  pressed_sprite_frame: SpriteFrame | null = null;
  _disabled_sprite_frame: SpriteFrame | null = null;

  color_transition = false;
  _color_target: Node | null = null;
  _normal_color: Color = 0xffffff;
  pressed_color: Color | null = 0xe6e6e6;
  _disabled_color: Color | null = 0x7c7c7c;

  tween_transition = false;
  /** By default the button's node. */
  tween_target: Node | null = null;
  tween_type = ButtonTweenType.Scale;
  scale_start_duration = 0.05; // seconds, for press and cancel
  scale_end_duration = 0.2; // seconds, for the release
  scale_min = 0.95;
  scale_max = 1.05;
  scale_start = 1;

  /** False: shows a press but sends no events. */
  touchEnabled = false;
  touch_id: number | null = null;
  state: ButtonState | null = null;
  move_optimize_px = 0;
  limit_instance: Debounce | Throttle | null = null;
  node_emit_fnc: ((type: string, ...args: unknown[]) => void) | null = null;
  private tweens: Partial<Record<ButtonEvent, Tween>> | null = null;

  get disable(): boolean {
    return this._disable;
  }
  set disable(value: boolean) {
    this._disable = value;
    this.setDisable(value);
  }

  /** @outside */
  get sprite_target(): Sprite | null {
    return this._sprite_target;
  }
  /** @outside */
  set sprite_target(value: Sprite | null) {
    this._sprite_target = value;
    this.applySpriteFrame(this.restFrame);
  }

  get normal_sprite_frame(): SpriteFrame | null {
    return this._normal_sprite_frame;
  }
  set normal_sprite_frame(value: SpriteFrame | null) {
    this._normal_sprite_frame = value;
    if (!this._disable) this.applySpriteFrame(value);
  }

  get disabled_sprite_frame(): SpriteFrame | null {
    return this._disabled_sprite_frame;
  }
  set disabled_sprite_frame(value: SpriteFrame | null) {
    this._disabled_sprite_frame = value;
    if (this._disable) this.applySpriteFrame(value);
  }

  /** @outside */
  get color_target(): Node | null {
    return this._color_target;
  }
  /** @outside */
  set color_target(value: Node | null) {
    this._color_target = value;
    this.applyColor(this.restColor);
  }

  /** @outside */
  get normal_color(): Color {
    return this._normal_color;
  }
  /** @outside */
  set normal_color(value: Color) {
    this._normal_color = value;
    if (!this._disable) this.applyColor(value);
  }

  /** @outside */
  get disabled_color(): Color | null {
    return this._disabled_color;
  }
  /** @outside */
  set disabled_color(value: Color | null) {
    this._disabled_color = value;
    if (this._disable) this.applyColor(value);
  }

  private get restFrame(): SpriteFrame | null {
    return this._disable ? this._disabled_sprite_frame : this._normal_sprite_frame;
  }

  private get restColor(): Color | null {
    return this._disable ? this._disabled_color : this._normal_color;
  }

  override onLoad(): void {
    const touched = (this.touch_node ??= this.node);
    touched.grip = FINGER;
    touched.on('touch-start', this.onNodeTouchStart, this);
    touched.on('touch-move', this.onNodeTouchMove, this);
    touched.on('touch-end', this.onNodeTouchEnd, this);
    touched.on('touch-cancel', this.onNodeTouchCancel, this);
    this.node_emit_fnc = this.node.emit.bind(this.node);
    if (this.sprite_transition) this._sprite_target ??= this.node.sprite;
    if (this.color_transition) this._color_target ??= this.node;
    this.applySettings();
    this.setDisable(this._disable);
    this.tween_target ??= this.node;
  }

  override onDisable(): void {
    this.setVaildTouchID(null);
    this.toOutPressedState();
  }

  override onDestroy(): void {
    const touched = this.touch_node;
    touched?.off('touch-start', this.onNodeTouchStart, this);
    touched?.off('touch-move', this.onNodeTouchMove, this);
    touched?.off('touch-end', this.onNodeTouchEnd, this);
    touched?.off('touch-cancel', this.onNodeTouchCancel, this);
  }

  setDisable(disable: boolean): void {
    this.touchEnabled = !disable;
    this.state = ButtonState.None; // so that the look is always updated
    this.toOutPressedState();
  }

  applySettings(): void {
    this.applyClickLimitSettings();
    this.applyTweenSettings();
  }

  applyClickLimitSettings(): void {
    this.initClickLimitInstance();
    if (this.limit_instance) this.limit_instance.interval = this.limit_delay;
  }

  initClickLimitInstance(): void {
    const now = this.limit_instance;
    if (this.touch_limit === ButtonLimitType.None) this.limit_instance = null;
    else if (this.touch_limit === ButtonLimitType.Throttle)
      this.limit_instance = now instanceof Throttle ? now : new Throttle(this.limit_delay, false);
    else
      this.limit_instance = now instanceof Debounce ? now : new Debounce(this.node_emit_fnc!, this.limit_delay, true);
  }

  /** Drops the cached animations. The next state change creates them with the current settings. */
  applyTweenSettings(): void {
    for (const old of Object.values(this.tweens ?? {})) old.stop();
    this.tweens = null;
  }

  applySpriteFrame(frame: SpriteFrame | null): void {
    if (this._sprite_target) this._sprite_target.spriteFrame = frame ?? this._normal_sprite_frame;
  }

  applyColor(color: Color | null): void {
    if (this._color_target) this._color_target.color = color ?? this._normal_color;
  }

  triggerTween(event: ButtonEvent): void {
    if (this.tween_target && this.tween_type === ButtonTweenType.Scale) this.scaleTween(event);
  }

  scaleTween(event: ButtonEvent): void {
    const target = this.tween_target!;
    this.tweens ??= {
      [EventType.TOUCH_START]: tween(target).to(this.scale_start_duration, { scale: this.scale_min }),
      [EventType.TOUCH_END]: tween(target)
        .to(0.3 * this.scale_end_duration, { scale: this.scale_max })
        .to(0.7 * this.scale_end_duration, { scale: this.scale_start }),
      [EventType.TOUCH_CANCEL]: tween(target).to(this.scale_start_duration, { scale: this.scale_start }),
    };
    for (const running of Object.values(this.tweens)) running.stop();
    this.tweens[event]?.start();
  }

  toNoneState(): void {
    this.toState(ButtonState.None, this.restFrame, this.restColor, EventType.TOUCH_END);
  }

  toInPressedState(): void {
    this.toState(ButtonState.InPressed, this.pressed_sprite_frame, this.pressed_color, EventType.TOUCH_START);
  }

  toOutPressedState(): void {
    this.toState(ButtonState.OutPressed, this.restFrame, this.restColor, EventType.TOUCH_CANCEL);
  }

  private toState(state: ButtonState, frame: SpriteFrame | null, color: Color | null, event: ButtonEvent): void {
    if (this.state === state) return;
    this.state = state;
    if (this.sprite_transition) this.applySpriteFrame(frame);
    if (this.color_transition) this.applyColor(color);
    if (this.tween_transition) this.triggerTween(event);
  }

  inButtonArea(point: Vec2): boolean {
    return this.touch_node!.hitTest(point, FINGER);
  }

  /** @outside */
  isCanTouch(): boolean {
    return this.touchEnabled;
  }

  isVaildTouchID(id: number): boolean {
    return this.touch_id === id;
  }

  setVaildTouchID(id: number | null): void {
    this.touch_id = id;
  }

  private onNodeTouchStart(event: TouchEvent): void {
    if (this._disable || this.touch_id !== null) return;
    this.setVaildTouchID(event.getID());
    this.pass(EventType.TOUCH_START, event);
    if (!this._disable) this.toInPressedState(); // a listener may just have disabled the button
  }

  private onNodeTouchMove(event: TouchEvent): void {
    if (this._disable || !this.isVaildTouchID(event.getID())) return;
    this.pass(EventType.TOUCH_MOVE, event);
    if (this._disable) {
      this.toOutPressedState();
      this.move_optimize_px = 0;
      return;
    }
    const delta = event.getDelta();
    this.move_optimize_px += Math.abs(delta.x) + Math.abs(delta.y);
    if (this.move_optimize_px < MOVE_STEP) return;
    this.move_optimize_px = 0;
    if (this.inButtonArea(event.getLocation())) this.toInPressedState();
    else this.toOutPressedState();
  }

  private onNodeTouchEnd(event: TouchEvent): void {
    this.setVaildTouchID(null);
    if (this._disable) return;
    this.pass(EventType.TOUCH_END, event);
    this.toNoneState();
  }

  private onNodeTouchCancel(event: TouchEvent): void {
    this.setVaildTouchID(null);
    if (this._disable) return;
    this.pass(EventType.TOUCH_CANCEL, event);
    this.toOutPressedState();
  }

  /** Only the end of a touch (the click) is limited. */
  private pass(type: ButtonEvent, event: TouchEvent): void {
    if (!this.touchEnabled) return;
    const limit = type === EventType.TOUCH_END ? this.limit_instance : null;
    if (limit instanceof Throttle) limit.call(this.node_emit_fnc!, undefined, type, event);
    else if (limit) limit.call(undefined, type, event);
    else this.node.emit(type, event);
    event.stopPropagation();
  }

  onTouch(callback: Listener, target?: object): void {
    this.node.on(EventType.TOUCH_START, callback, target);
  }
  onTouchMove(callback: Listener, target?: object): void {
    this.node.on(EventType.TOUCH_MOVE, callback, target);
  }
  onTouchEnd(callback: Listener, target?: object): void {
    this.node.on(EventType.TOUCH_END, callback, target);
  }
  onTouchCannel(callback: Listener, target?: object): void {
    this.node.on(EventType.TOUCH_CANCEL, callback, target);
  }
  offTouch(callback?: Listener, target?: object): void {
    this.node.off(EventType.TOUCH_START, callback, target);
  }
  offTouchMove(callback?: Listener, target?: object): void {
    this.node.off(EventType.TOUCH_MOVE, callback, target);
  }
  offTouchEnd(callback?: Listener, target?: object): void {
    this.node.off(EventType.TOUCH_END, callback, target);
  }
  offTouchCannel(callback?: Listener, target?: object): void {
    this.node.off(EventType.TOUCH_CANCEL, callback, target);
  }
  /** Removes all listeners of the target from the button's node, not only those for button events. */
  targetOff(target: object): void {
    this.node.targetOff(target);
  }
}
