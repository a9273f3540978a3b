import { Component } from '../component.ts';
import type { TouchEvent } from '../touch.ts';
import { callHandler } from './handler.ts';
import type { Handler } from './handler.ts';

/** A switch. The player's tap flips it and calls the handler; code only flips it. Its child "checkmark" shows the state. */
export class Toggle extends Component {
  static override readonly saved = ['isChecked', 'interactable'];

  /** False ignores taps. */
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

  /** The player has tapped it. */
  protected tell(_event: TouchEvent): void {
    callHandler(this, this.handler);
  }
}

/** Of the toggles on its node's children at most one is checked. */
export class ToggleGroup extends Component {
  /** Lets a tap uncheck the one that is checked. */
  allowSwitchOff = false;

  get items(): Toggle[] {
    return this.node.children.flatMap((child) => child.getComponents(Toggle));
  }
}
