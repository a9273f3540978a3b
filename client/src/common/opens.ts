import type { Node } from '#engine';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerKey } from '#client/framework/ui/UILayer.ts';

/** A tap on the button opens a screen, whose class may come later than the button. */
export function opens(button: Node, screen: () => LayerKey | undefined, extra?: () => unknown): void {
  const open = (): void => {
    playClickAudio();
    void ui.waitsOpen(screen(), extra?.());
  };
  NodeTool.onClickEnd(button, open);
}
