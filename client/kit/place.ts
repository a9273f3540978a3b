import type { JSX } from '#engine/jsx-runtime';

type NodeProps = JSX.IntrinsicElements['node'];

/** Where a piece stands: what every node has. */
export type Place = Omit<NodeProps, 'children' | 'w' | 'h' | 'color'>;
export type Children = NodeProps['children'];
