import type { Element } from '#engine';
import { TextButton } from './buttons.tsx';
import type { Place } from './place.ts';

const GAP = { x: 12, y: 6 };
const HEIGHT = 72;

interface KeypadProps extends Place {
  /** Name of the node that holds the keys 0 to 9 in order. */
  digits: string;
  clear: string;
  erase: string;
  /** Width of a key. */
  w: number;
}

/**
 * Number keys in rows of three, with 0 below the 8 between the keys for clearing and deleting. `y` is the position of the
 * first row.
 */
export const Keypad = ({ digits, clear, erase, w, ...place }: KeypadProps): Element => {
  const at = (index: number): { x: number; y: number } => ({
    x: ((index % 3) - 1) * (w + GAP.x),
    y: -Math.floor(index / 3) * (HEIGHT + GAP.y),
  });
  return (
    <node {...place}>
      <node name={digits}>
        {[10, 0, 1, 2, 3, 4, 5, 6, 7, 8].map((index, digit) => (
          <TextButton name={`key${digit}`} text={String(digit)} tone="jade" w={w} {...at(index)} />
        ))}
      </node>
      <TextButton name={clear} text="清空" tone="wood" w={w} {...at(9)} />
      <TextButton name={erase} text="删除" tone="wood" w={w} {...at(11)} />
    </node>
  );
};
