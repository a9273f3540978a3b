export default import.meta.glob(['./**/*.tsx', './*/**/*.ts', '!./**/*.test.*'], { eager: true, import: 'default' });
