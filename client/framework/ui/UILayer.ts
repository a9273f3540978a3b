import { engine, type Prefab } from '#engine';
import type { AssetRoute } from '../res/res-route.ts';
import { XComponent } from '../x-component.ts';
import type { UIDirector } from './UIDirector.ts';
import { UIGroup, UIType } from './UIStruct.ts';

export enum UILayerState {
  Opening = 0,
  Opened = 1,
  Closing = 2,
  Closed = 3,
}

/** What opens a layer: its class, or the route of its prefab. */
export type LayerKey<T extends UILayer = UILayer> = LayerClass<T> | AssetRoute<Prefab>;

export interface LayerClass<T extends UILayer = UILayer> {
  new (): T;
  readonly name: string;
  PrefabRoute?: AssetRoute | undefined;
  OnlyOne: boolean;
  Reusable?: boolean | undefined;
  Pool?: UILayer[] | undefined;
  Prefab?: Prefab | undefined;
}

/** The base of every screen, panel and dialog: the one on the root of its prefab. */
export class UILayer extends XComponent {
  static PrefabRoute?: AssetRoute | undefined;
  /** One instance at a time. */
  static OnlyOne = true;
  /** Closed instances wait in `Pool` to be opened again. */
  static Reusable?: boolean | undefined;
  static Pool?: UILayer[] | undefined;
  /** For `syncOpen`. */
  static Prefab?: Prefab | undefined;

  group: number = UIGroup.None;
  /** What `ui.open` was handed. A layer that wants something says what: `declare extra: { uid: number }`. */
  extra: any = null;
  /** None for a layer that stands in another prefab or in the scene. */
  ui_director: UIDirector | null = null;
  ui_state: UILayerState | null = null;
  _isOnOpenCalled: boolean | null = null;
  /** The prefab on which this opening holds a reference. */
  _ui_res_ref: AssetRoute | null = null;
  route_or_layer_class: LayerKey | null = null;
  uiType: UIType = UIType.None;
  /** A fixed z-order; 0 lets the director choose. */
  speicalZIndex = 0;

  // The steps that a layer may have, in the order in which they run.
  /** Before the layer joins the stage; the opening waits for it and goes on even if it fails. */
  onAsync?(): unknown;
  /** On the stage, not drawn yet. */
  onInit?(): void;
  /** One frame later. */
  onOpen?(): void;
  onClose?(): void;

  override onLoad(): void {
    this.runStep('onInit');
  }

  override start(): void {
    this.runStep('onOpen');
    this.ui_director?._opened(this);
  }

  override onDestroy(): void {
    this.retainer.dispose();
    this.runStep('onClose');
    this.ui_director?._destroy(this);
    super.onDestroy();
    this.ui_director?.event.layerClosed.emit(this);
  }

  /** An error in a step of the layer itself is reported, and the layer goes on: nothing that it holds may stay behind. */
  runStep(step: 'onInit' | 'onOpen' | 'onClose'): void {
    const report = (error: unknown): void => engine.onError(error, `${this.constructor.name}.${step}`);
    try {
      const pending = this[step]?.() as unknown;
      if (pending instanceof Promise) pending.catch(report);
    } catch (error) {
      report(error);
    }
  }

  setZIndex(zIndex: number): void {
    this.ui_director?.setZIndex(this, zIndex);
  }

  show(toTop = true): void {
    this.ui_director?.show(this, toTop);
  }

  hide(): void {
    this.ui_director?.hide(this);
  }
}
