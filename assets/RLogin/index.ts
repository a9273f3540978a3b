export default import.meta.glob('./**/*.tsx', { eager: true, import: 'default' });
