import { lazyDialog } from '../navigation/lazyDialog';

export const SearchDialog = lazyDialog(
  ({ searchQuery }) => searchQuery !== null,
  async () => (await import('./SearchPalette')).SearchPalette,
);
