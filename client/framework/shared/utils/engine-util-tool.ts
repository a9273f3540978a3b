// Animates the text of labels: counting and typing. Stops if the label is destroyed.

import { Label, type Node } from '#engine';
import { characters } from './texts.ts';
import { sleep } from './waiting.ts';

export interface LabelAnime {
  label: Label;
  num: number;
  head?: string;
  tail?: string;
  /** Number of decimals. */
  decimal?: number;
  originNum?: number;
}

export interface Typewrite {
  /** The node of the label. */
  node: Node;
  str?: string;
  /** Seconds for the whole text. */
  time?: number;
  /** Appends to the label's current text. */
  isAppend?: boolean;
  /** Stops the previous typing if it was on a node of the same name. */
  isCancelTimer?: boolean;
}

const STEPS = 10;
const STEP_MS = 80;

let typedInto = '';
let typing: ReturnType<typeof setInterval> | undefined;

async function count({ label, num, head = '', tail = '', decimal = 2, originNum = 0 }: LabelAnime, up: boolean) {
  const show = (value: number): void => void (label.string = head + value.toFixed(decimal) + tail);
  if (up ? num >= originNum : num <= originNum) {
    for (let i = 1; i <= STEPS && label.isValid; i++) {
      show(originNum + ((num - originNum) * i) / STEPS);
      await sleep(STEP_MS);
    }
  }
  if (label.isValid) show(num);
}

export class EngineUtilTool {
  /** Counts up to `num`. If `num` is below `originNum`, shows it at once. @outside */
  static labelAnime(options: LabelAnime): Promise<void> {
    return count(options, true);
  }

  /** @outside */
  static labelAnimeDes(options: LabelAnime): Promise<void> {
    return count(options, false);
  }

  /** @outside */
  static typewriteLabel({ node, str = '', time = 1, isAppend = false, isCancelTimer = false }: Typewrite): void {
    if (isCancelTimer && node.name === typedInto) clearInterval(typing);
    const label = node.getComponent(Label);
    const all = characters(str);
    if (!label || all.length === 0) return;
    let shown = 0;
    const timer = setInterval(
      () => {
        if (label.isValid) label.string = isAppend ? label.string + all[shown] : all.slice(0, shown + 1).join('');
        if (++shown === all.length || !label.isValid) clearInterval(timer);
      },
      (1000 * time) / all.length,
    );
    typedInto = node.name;
    typing = timer;
  }
}
