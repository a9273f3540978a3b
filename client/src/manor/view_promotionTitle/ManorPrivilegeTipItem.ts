import { bind, Node, RichText } from '#engine';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { manorPrivilegeHelper } from '../core/privilege/ManorPrivilegeHelper.ts';
import { titles } from './promotion.ts';

/** Types whose effect is a number, not a percentage. */
const NUMBERS = [1, 15, 16];
/** Width of the mark before the text, with the gap. */
const MARK = 40;
const [GREEN, BROWN] = ['#29a670', '#7a564e'];

const TYPE_SIZE = 18;

/** A privilege of a title. Marks whether the previous title already had it. */
export class ManorPrivilegeTipItem extends ListItem {
  @bind(Node) sp_new!: Node;
  @bind(Node) sp_old!: Node;
  @bind(RichText) rt_text!: RichText;

  init(privilegeId: number, titleLevel: number): void {
    const row = manorPrivilegeHelper.getPrivilegeInfoFormPid(privilegeId);
    if (!row) return;
    const { privilegeType, effectValue, effectDec } = row;
    const before = titles().getDataFromLevel(titleLevel - 1)?.titlePrivilege ?? [];
    const isNew = !before.some(
      (id) => manorPrivilegeHelper.getPrivilegeInfoFormPid(id)?.privilegeType === privilegeType,
    );
    const [name = '', rest] = effectDec.split('+');
    const value = NUMBERS.includes(privilegeType) ? String(effectValue) : `${effectValue / 100}%`;
    const words = rest === undefined ? name.split('-')[0]! : name;
    this.sp_new.active = isNew;
    this.sp_old.active = !isNew;
    const amount = `<color=${GREEN}>${rest === undefined ? '' : '+'}${value}</color>`;
    this.rt_text.string = `<color=${isNew ? GREEN : BROWN}>${words}：</color>${amount}`;
    this.fit();
  }

  /** Reduces the font size until the text fits. Scaling the node would blur it. */
  private fit(): void {
    this.rt_text.fontSize = TYPE_SIZE;
    this.rt_text.updateSize();
    this.rt_text.fontSize *= Math.min(1, (this.node.width - MARK) / this.rt_text.node.width);
  }
}
