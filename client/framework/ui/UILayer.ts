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

/** Identifies a layer: its class, or the route of its prefab. */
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

/** Base class of all screens, panels and dialogs. Stands on the root node of the prefab. */
export class UILayer extends XComponent {
  static PrefabRoute?: AssetRoute | undefined;
  /** Only one instance can be open at a time. */
  static OnlyOne = true;
  /** Closed instances are kept in `Pool` and reused. */
  static Reusable?: boolean | undefined;
  static Pool?: UILayer[] | undefined;
  /** Loaded prefab for `syncOpen`. */
  static Prefab?: Prefab | undefined;

  group: number = UIGroup.None;
  /** The data passed to `ui.open`. Subclasses declare its type: `declare extra: { uid: number }`. */
  extra: any = null;
  /** Null for a layer that is part of another prefab or of the scene. */
  ui_director: UIDirector | null = null;
  ui_state: UILayerState | null = null;
  _isOnOpenCalled: boolean | null = null;
  /** Route of the prefab, on which this layer holds a reference until it closes. */
  _ui_res_ref: AssetRoute | null = null;
  route_or_layer_class: LayerKey | null = null;
  uiType: UIType = UIType.None;
  /** Fixed z-order; 0: chosen by the director. */
  speicalZIndex = 0;

  // Lifecycle methods of a layer, in the order in which they run.
  /** Loads data before the layer is shown. The layer opens even if this fails. */
  onAsync?(): unknown;
  /** The layer is on the stage but not drawn yet. */
  onInit?(): void;
  /** One frame after `onInit`. */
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

  /**
   * Runs a lifecycle method and reports its errors. The layer continues after an error, so that everything it holds is
   * released when it closes.
   */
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
