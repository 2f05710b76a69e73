export { BookItem, BookList, BookRowItem, HandBook } from './BookList';
export { EntryPanel } from './EntryPanel';
export { type Book, type BookRow, bookRows, bookWaits } from './rows';
