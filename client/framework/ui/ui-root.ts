import { apc } from '../apc.ts';
import { NodeTool } from '../shared/utils/NodeTool.ts';
import { UIDirector } from './UIDirector.ts';

declare global {
  interface ApcMembers {
    /** Opens and closes all layers. Available once the framework has started. */
    ui: UIDirector;
  }
}

export let ui: UIDirector;
apc.defineGetter('ui', () => ui);

/** Creates the director for the canvas of the running scene. Call it before any layer opens. */
export function initUI(): boolean {
  ui = new UIDirector(NodeTool.getCanvas()!);
  return true;
}
