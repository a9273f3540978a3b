import { Component } from '../component.ts';
import type { TouchEvent } from '../touch.ts';
import { callHandler } from './handler.ts';
import type { Handler } from './handler.ts';

/** A check box. Its child "checkmark" shows the state. Only taps call the handler, code doesn't. */
export class Toggle extends Component {
  static override readonly saved = ['isChecked', 'interactable'];

  interactable = true;
  handler: Handler | null = null;
  private checked = false;

  get isChecked(): boolean {
    return this.checked;
  }

  set isChecked(value: boolean) {
    this.checked = value;
    if (!this.node) return;
    this.showMark();
    if (value) for (const other of this.group?.items ?? []) if (other !== this && other.checked) other.uncheck();
  }

  check(): void {
    this.isChecked = true;
  }

  uncheck(): void {
    this.isChecked = false;
  }

  override onAttached(): void {
    this.showMark();
    this.node.on('touch-end', this.tapped, this);
  }

  private get group(): ToggleGroup | null {
    return this.node.parent?.getComponent(ToggleGroup) ?? null;
  }

  private showMark(): void {
    const mark = this.node.getChildByName('checkmark');
    if (mark) mark.active = this.checked;
  }

  private tapped(event: TouchEvent): void {
    if (!this.interactable || !this.enabled) return;
    const { group } = this;
    this.isChecked = !this.checked || (group !== null && !group.allowSwitchOff);
    this.tell(event);
  }

  /** Runs after a tap. */
  protected tell(_event: TouchEvent): void {
    callHandler(this, this.handler);
  }
}

/** A radio group: at most one toggle of the node's children is checked. */
export class ToggleGroup extends Component {
  /** Whether a tap can uncheck the checked toggle. */
  allowSwitchOff = false;

  get items(): Toggle[] {
    return this.node.children.flatMap((child) => child.getComponents(Toggle));
  }
}
