import { bind, Label } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { NOTICES } from './notices.ts';

/** One of the fixed notices. */
export class NoticeArea extends XComponent {
  @bind(Label) title!: Label;
  @bind(Label, 'lbl_content') content!: Label;

  onOpen(number: number): void {
    this.refeshUi(number);
  }

  refeshUi(number: number): void {
    const notice = NOTICES[number];
    if (!notice) return;
    this.title.string = notice.title;
    this.content.string = notice.text;
  }
}
