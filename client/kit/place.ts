import type { JSX } from '#engine/jsx-runtime';

type NodeProps = JSX.IntrinsicElements['node'];

/** Position, size, name and all other properties of a node. */
export type Place = Omit<NodeProps, 'children' | 'w' | 'h' | 'color'>;
export type Children = NodeProps['children'];
