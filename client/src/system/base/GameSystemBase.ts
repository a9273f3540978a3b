import { ui } from '#client/framework/ui/ui-root.ts';
import { type LayerClass, UILayer } from '#client/framework/ui/UILayer.ts';
import { SingletonBase } from '../../framework/singleton/singleton-base.ts';
import { GameSystemManager } from './GameSystemManager.ts';

export interface OpenViewOptions<V extends UILayer> {
  /** Shows the waiting view while the view opens. */
  showWait?: boolean;
  viewParam?: unknown[];
  /** Called with null if the view couldn't open. */
  finishCallback?: ((view: V | null) => void) | undefined;
}

/** Base class of systems. Each opens and closes one main view. */
export class GameSystemBase<V extends UILayer = UILayer> extends SingletonBase {
  viewType: LayerClass<V> | undefined;
  _isInit = false;

  get isInit(): boolean {
    return this._isInit;
  }

  override onCreate(): void {
    super.onCreate();
    this._isInit = true;
  }

  async openView({ showWait, viewParam, finishCallback }: OpenViewOptions<V> = {}): Promise<V | null> {
    const extra = viewParam?.[0];
    const view = await (showWait ? ui.waitsOpen(this.viewType, extra) : ui.open(this.viewType, extra));
    finishCallback?.(view);
    return view;
  }

  closeView({ finishCallback }: { finishCallback?: () => void } = {}): void {
    if (this.viewType) ui.closeAs(this.viewType);
    finishCallback?.();
  }

  getView(): V | null {
    return this.viewType ? ui.get(this.viewType) : null;
  }

  override clearSelf(): void {
    GameSystemManager.unregisterSystem(this);
    super.clearSelf();
  }
}
