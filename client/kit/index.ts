export * from './buttons.tsx';
export * from './controls.tsx';
export * from './dialog.tsx';
export * from './items.tsx';
export * from './list.tsx';
export * from './style.ts';
export * from './surfaces.tsx';
export * from './text.tsx';
