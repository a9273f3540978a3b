import { instantiate, type Prefab, stopTweens, tween } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** Placeholder for a value, which takes one place whatever its length. */
const PLACE = '{ZWF}';
const CYCLE_SECONDS = 1.1;
const HIGH = 15;

/** A text whose characters jump one after another. */
export class MatchTipsAni extends XComponent {
  fontPrefab: Prefab | null = null;

  init(template: string, ...values: (number | string)[]): void {
    const slots = charactersOf(template, values).length;
    while (this.node.children.length < slots) this.node.addChild(instantiate(this.fontPrefab!));
    this.setTxt(template, ...values);
    this.stopAllTween();
    for (const [i, slot] of this.node.children.slice(0, slots).entries()) {
      const wait = i / slots;
      tween(slot)
        .repeatForever(
          tween()
            .delay(wait)
            .to(0.1, { y: HIGH })
            .to(0.1, { y: 0 })
            .delay(CYCLE_SECONDS - wait - 0.2),
        )
        .start();
    }
  }

  setTxt(template: string, ...values: (number | string)[]): void {
    const characters = charactersOf(template, values);
    for (const [i, slot] of this.node.children.entries()) NodeTool.setLabel(slot, characters[i] ?? '');
  }

  stopAllTween(): void {
    for (const slot of this.node.children) {
      stopTweens(slot);
      slot.y = 0;
    }
  }
}

const charactersOf = (template: string, values: readonly (number | string)[]): string[] => {
  const [first = '', ...others] = template.split(PLACE);
  return [first.split(''), ...others.map((part, i) => [String(values[i] ?? ''), ...part.split('')])].flat();
};
