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
  /** Runs the start. Called by the host's page, or by the stage on the development server. */
  var customBoot: (() => Promise<void>) | undefined;
}

/** On localhost nobody else can use the default account name. */
const isOwnMachine = (): boolean => /^(localhost|127\.[\d.]+|\[::1\])$/.test(globalThis.location?.hostname ?? '');

const entered = val(false);
const finished = val(false);

/** Component of the first scene's canvas. Holds the overlays above all screens and the background of the login. */
export class Stage extends XComponent {
  static instance: Stage | null = null;

  pre_toast: Prefab | null = null;
  pre_waits: Prefab | null = null;
  pre_flyCoin: Prefab | null = null;
  pre_netTips: Prefab | null = null;
  pre_achievementReach: Prefab | null = null;
  /** Background until the first scene is ready. */
  @bind(Node) nd_stagebackGround!: Node;
  @bind(EditBox) edit_account!: EditBox;
  /** Enter button; its parent is the login box for developers. */
  @bind(Node) btn_enter!: Node;
  @bind(EditBox) edit_forceToHall!: EditBox;
  /** Only for developers. */
  @bind(Node) nd_forceToHall!: Node;
  @bind(Node) nd_bg!: Node;

  private readonly _localAccountKey = 'TEST_QQ';

  /** True once the stage and the view exist. Reactive: can be awaited with `when`. */
  static get in(): boolean {
    return entered.value;
  }

  /** True once the developer has chosen an account, or at once for players. Reactive. */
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
      // The account name works like a password: two players who keep the same default name would share an account.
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
    // "random" itself stays stored, so that every start creates a new account.
    if (game.TEST_QQ === 'random') game.TEST_QQ = game.randomNum();
    game.forceTohall = Number(this.edit_forceToHall.string);
    this.finish();
  }
}
