import type { Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerKey } from '#client/framework/ui/UILayer.ts';

/** Opens a screen on a tap. The class is looked up at the tap, since it may load later than the button. */
export function opens(button: Node, screen: () => LayerKey | undefined, extra?: () => unknown): void {
  const open = (): void => {
    void ui.waitsOpen(screen(), extra?.());
  };
  onTap(button, open);
}
