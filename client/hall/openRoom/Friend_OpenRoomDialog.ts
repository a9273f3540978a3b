import { bind, bindAll, Label, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { PLAY_RULES } from '#client/core/data/table/friendRoom.ts';
import { table, tableModel } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { checkOpenRoomPay } from '#client/src/common/mod/functions/rooms.ts';
import { PageIndexType } from '#client/src/common/personalPages.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { Scene } from '#protocol/numbers.ts';
import { Friend_JoinRoomDialog } from './Friend_JoinRoomDialog.ts';

declare global {
  interface Doors {
    OpenRoomDialog?: typeof Friend_OpenRoomDialog;
  }
}

const CHOSEN = 0x29a670;
const OTHER = 0x7a654e;

type Rules = typeof tableModel.readRoomObj;
type Choices = typeof tableModel.readLocalStorangeData;

/** A choice of one option. Its index is stored, its value is sent. */
interface RadioRow {
  node: string;
  choice: 'gametype' | 'pCount' | 'lowMutiple' | 'heightMultiple' | 'roomPayment' | 'callDZMode' | 'callIndex';
  rule: keyof Rules;
  usual: number;
  values: () => readonly number[];
  text?: (value: number) => string;
}

const indices = (count: number) => () => Array.from({ length: count }, (_, i) => i);
const times = (value: number): string => `${value}倍`;

const RADIO_ROWS: readonly RadioRow[] = [
  { node: 'modelselect_togle', choice: 'gametype', rule: 'shuffleCards', usual: 0, values: indices(2) },
  {
    node: 'openmatch_togle',
    choice: 'pCount',
    rule: 'pCount',
    usual: 0,
    values: () => table.panelData.pInfo.map(({ count }) => count),
    text: (count) => `${count}局`,
  },
  {
    node: 'lowmultiple_togle',
    choice: 'lowMutiple',
    rule: 'lowMutiple',
    usual: 1,
    values: () => table.panelData.multiple,
    text: times,
  },
  {
    node: 'heightmultiple_togle',
    choice: 'heightMultiple',
    rule: 'heightMultiple',
    usual: 1,
    values: () => table.panelData.topMultiple,
    text: (top) => (top === 0 ? '不封顶' : times(top)),
  },
  { node: 'roompayment_togle', choice: 'roomPayment', rule: 'roomPayment', usual: 1, values: indices(2) },
  { node: 'callpointmodel_togle', choice: 'callDZMode', rule: 'callDZMode', usual: 0, values: indices(3) },
  { node: 'callpointsequence_togle', choice: 'callIndex', rule: 'callIndex', usual: 0, values: indices(3) },
];

/** Independent switches. */
const SWITCH_ROWS = [
  { node: 'playModle_togle', choice: 'playModel', rules: PLAY_RULES.map(([rule]) => rule) },
  { node: 'registerVoice_togle', choice: 'registerVoice', rules: ['recordCard', 'voiceSpeaker'] },
] as const;

const ROWS = [...RADIO_ROWS, ...SWITCH_ROWS].map(({ node }) => node);

/** Creates a friend room. */
export class Friend_OpenRoomDialog extends UIDialog {
  static override PrefabRoute = R['hall-assets'].openRoom.openRoomDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) openRoom_btn!: Node;
  @bind(Node) btn_joinRoom!: Node;
  @bind(Node) btn_gameRecord!: Node;
  @bindAll(Node, ROWS) toggleListFather!: Node[];
  @bind(Node) discirbe_area!: Node;
  @bind(Node) pay_area!: Node;
  /** The price for the selected number of hands. */
  @bind(Node) bubble!: Node;
  @bind(Label) lbl_fee!: Label;

  /** The choices have been shown, so they can be saved. */
  private isApplied = false;

  private get kept(): Choices {
    return tableModel.readLocalStorangeData;
  }

  private get terms(): Rules {
    return tableModel.readRoomObj;
  }

  override onInit(): void {
    this.bubble.active = false;
    this.discirbe_area.opacity = 0;
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.openRoom_btn, () => this.clickOpenRoomBtn(), this);
    onTap(this.btn_joinRoom, () => this.open(() => ui.waitsOpen(Friend_JoinRoomDialog)), this);
    const records = { index: PageIndexType.GamePlayRecord, uid: user.uid, recordMode: 1 as const };
    onTap(this.btn_gameRecord, () => this.open(() => ui.waitsOpen(apc.PersonalNewDialog, records)), this);
  }

  private open(dialog: () => Promise<unknown>): void {
    void dialog();
  }

  override onOpen(): void {
    Object.assign(this.kept, storage.get('createRoomKey'));
    const isFree = checkOpenRoomPay();
    this.pay_area.active = !isFree;
    this.discirbe_area.layout!.spacingY = isFree ? 6 : 0;
    for (const row of RADIO_ROWS) this.showRow(row);
    SWITCH_ROWS.forEach(({ node, choice, rules }, at) => {
      this.kept[choice] = rules.map((_, i) => (this.kept[choice]?.[i] === 1 ? 1 : 0));
      rules.forEach((_, i) => this.applySwitch(at, i));
      this.togglesOf(node).forEach((toggle, i) => (toggle.isChecked = this.kept[choice][i] === 1));
    });
    this.terms.seatMode = -1;
    this.discirbe_area.opacity = 255;
    this.isApplied = true;
  }

  private togglesOf(row: string): Toggle[] {
    return this.toggleListFather[ROWS.indexOf(row)]!.getComponentsInChildren(Toggle);
  }

  private showRow(row: RadioRow): void {
    const values = row.values();
    const stored = this.kept[row.choice];
    const index = Number.isInteger(stored) && stored in values ? stored : row.usual;
    this.togglesOf(row.node).forEach((toggle, i) => {
      const value = values[i];
      toggle.node.active = value !== undefined;
      if (row.text && value !== undefined) NodeTool.setLabel(toggle.node.getChildByName('label'), row.text(value));
      toggle.isChecked = i === index;
    });
    this.choose(row, index);
  }

  /** Handler of the radio buttons; `data` is "row index". */
  onChoose(_toggle: Toggle, data: string): void {
    playClickAudio();
    const [row, index] = data.split(' ').map(Number);
    this.choose(RADIO_ROWS[row!]!, index!);
  }

  private choose(row: RadioRow, index: number): void {
    this.kept[row.choice] = index;
    this.terms[row.rule] = row.values()[index] ?? 0;
    if (row.choice === 'gametype') this.terms.gametype = table.panelData.gametype;
    const toggles = this.togglesOf(row.node);
    toggles.forEach((toggle, i) => paint(toggle, i === index));
    if (row.choice === 'pCount' && toggles[index]) this.showFee(toggles[index].node, index);
  }

  private showFee(length: Node, index: number): void {
    this.bubble.active = this.pay_area.active;
    this.lbl_fee.string = `${table.panelData.pInfo[index]?.money ?? 0} 游戏豆`;
    this.bubble.x = this.bubble.parent!.toLocal(length.toWorld()).x;
  }

  onSwitch(toggle: Toggle, data: string): void {
    playClickAudio();
    const [row, index] = data.split(' ').map(Number);
    this.kept[SWITCH_ROWS[row!]!.choice][index!] = toggle.isChecked ? 1 : 0;
    this.applySwitch(row!, index!);
  }

  private applySwitch(row: number, index: number): void {
    const { node, choice, rules } = SWITCH_ROWS[row]!;
    const isOn = this.kept[choice][index] === 1;
    this.terms[rules[index]!] = isOn ? 1 : 0;
    const toggle = this.togglesOf(node)[index];
    if (toggle) paint(toggle, isOn);
  }

  /** The room system closes the dialog when the player has entered the room. */
  private async clickOpenRoomBtn(): Promise<void> {
    if (game.SCENE === Scene.Room) {
      toast.show('当前已经在房间中');
      this.onClickClose();
      return;
    }
    if (!this.isApplied) return;
    this.keep();
    const { gametype, lowMutiple, heightMultiple, roomPayment, ...others } = this.terms;
    await socketSend.createFriendRoom({
      ...others,
      gameType: gametype,
      multiple: lowMutiple,
      topMultiple: heightMultiple,
      payMode: roomPayment,
    });
  }

  private keep(): void {
    storage.set('createRoomKey', structuredClone(this.kept));
  }

  override onClose(): void {
    if (this.isApplied) this.keep();
  }
}

function paint(toggle: Toggle, isOn: boolean): void {
  const label = toggle.node.getChildByName('label');
  if (label) label.color = isOn ? CHOSEN : OTHER;
}

apc.defineVar('OpenRoomDialog', Friend_OpenRoomDialog);
