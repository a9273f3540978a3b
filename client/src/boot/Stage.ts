import { bind, EditBox, Node, type Prefab, sys as host } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { getUrlAllParam } from '#client/framework/shared/utils/page-address.ts';
import { initView } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { isWebDeveloper } from '../framework/sdk/base/utils/guard.ts';

declare global {
  interface HubEvents {
    SHOW_STAGE_BG: [];
    HIDE_STAGE_BG: [];
  }
  /** The start-up sequence. The host's page starts it; for developers the stage does. */
  var customBoot: (() => Promise<void>) | undefined;
}

/** Nobody but the player uses the name that is offered to him there. */
const isOwnMachine = (): boolean => /^(localhost|127\.[\d.]+|\[::1\])$/.test(globalThis.location?.hostname ?? '');

const entered = val(false);
const finished = val(false);

/** Stands on the canvas of the first scene: holds what is put above all screens, and the background of the login. */
export class Stage extends XComponent {
  static instance: Stage | null = null;

  pre_toast: Prefab | null = null;
  pre_waits: Prefab | null = null;
  pre_flyCoin: Prefab | null = null;
  pre_netTips: Prefab | null = null;
  pre_achievementReach: Prefab | null = null;
  /** Shown until the first scene is finished. */
  @bind(Node) nd_stagebackGround!: Node;
  @bind(EditBox) edit_account!: EditBox;
  /** Its parent is the whole box for developers. */
  @bind(Node) btn_enter!: Node;
  @bind(EditBox) edit_forceToHall!: EditBox;
  /** For developers alone. */
  @bind(Node) nd_forceToHall!: Node;
  @bind(Node) nd_bg!: Node;

  private readonly _localAccountKey = 'TEST_QQ';

  /** The stage and the view metrics are there. Effects and `whenX` follow both flags. */
  static get in(): boolean {
    return entered.value;
  }

  /** The developer has chosen an account, where he is asked for one. */
  static get loaded(): boolean {
    return finished.value;
  }

  override onLoad(): void {
    if (isWebDeveloper()) void globalThis.customBoot?.();
    const view = initView();
    view.dynamicView();
    sys.sceenType = view.ratio_type;
    this.initDeveloperBox();
    this.retainer.on('SHOW_STAGE_BG', () => NodeTool.setActivity(this.nd_bg, true));
    const hide = (): void => {
      NodeTool.setActivity(this.nd_bg, false);
      this.nd_stagebackGround.destroy();
    };
    this.retainer.on('HIDE_STAGE_BG', hide);
    this.retainer.on('LOGIN_LEFT', hide);
    Stage.instance = this;
    entered.value = true;
  }

  override start(): void {
    performance.mark('stage');
    if (!isWebDeveloper() && !game.noLogin) this.finish();
  }

  private finish(): void {
    performance.mark('entered');
    this.nd_stagebackGround.destroy();
    NodeTool.setActivity(this.btn_enter.parent, false);
    finished.value = true;
  }

  private initDeveloperBox(): void {
    const isShown = isWebDeveloper();
    for (const node of [this.edit_account.node, this.btn_enter]) NodeTool.setActivity(node, isShown);
    NodeTool.setActivity(this.nd_forceToHall, isShown && 'debug' in getUrlAllParam());
    if (!isShown) return;
    if (!isOwnMachine()) {
      // The name is the key to the account: two who left a common one as it stands would share it.
      game.TEST_QQ = '';
      this.edit_account.placeholder = '起个只有你知道的登录名';
    }
    game.TEST_QQ = host.storage.get(this._localAccountKey) || game.TEST_QQ;
    this.edit_account.string = game.TEST_QQ;
    this.edit_forceToHall.string = String(game.forceTohall);
    onTap(this.btn_enter, this.onClickEnter, this);
    this.edit_account.node.on('editing-return', this.onClickEnter, this);
  }

  onClickEnter(): void {
    game.TEST_QQ = this.edit_account.string || game.TEST_QQ;
    if (!game.TEST_QQ) {
      this.edit_account.focus();
      return;
    }
    host.storage.set(this._localAccountKey, game.TEST_QQ);
    // The word stays stored, so that every start has an account of its own.
    if (game.TEST_QQ === 'random') game.TEST_QQ = game.randomNum();
    game.forceTohall = Number(this.edit_forceToHall.string);
    this.finish();
  }
}
