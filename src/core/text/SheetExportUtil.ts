/*
 * Turns a list of records into an HTML table that spreadsheet programs open as a worksheet.
 * `export` saves what `documentOf` returns: the filled-in template, encoded as UTF-8 and base64
 * behind the data URL prefix. On the way each value first becomes a string and then has its markup
 * characters escaped.
 */
import { encodeUtf8, saveFile, toBase64 } from '../../engine';

interface Sheet {
  headInfo: { key: string; label: string }[];
  data: Record<string, unknown>[];
  tableName: string;
}

const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
/**
 * Replaces all four characters in a single pass, so the "&" of a new entity is not escaped again:
 * "<" becomes "&lt;" and not "&amp;lt;".
 */
const escapeCell = (text: string): string => text.replace(/[&<>"]/g, (char) => ENTITIES[char]);

/** Exports records as a spreadsheet file for editors. */
export class SheetExportUtil {
  readonly uri = 'data:application/vnd.ms-excel;base64,';
  readonly template =
    `<html xmlns:o="urn:schemas-microsoft-com:office:office" xmlns:x="urn:schemas-microsoft-com:office:excel" xmlns="http://www.w3.org/TR/REC-html40"><head><!--[if gte mso 9]><xml><x:ExcelWorkbook><x:ExcelWorksheets><x:ExcelWorksheet><x:Name>{worksheet}</x:Name><x:WorksheetOptions><x:DisplayGridlines/></x:WorksheetOptions></x:ExcelWorksheet></x:ExcelWorksheets></x:ExcelWorkbook></xml><![endif]--><meta http-equiv="content-type" content="text/html; charset=UTF-8"></head><body><table border="1">{table}</table></body></html>`;

  static fieldConvertString(value: unknown): string {
    if (value === null || value === undefined) return '';
    return typeof value === 'object' ? JSON.stringify(value) : String(value);
  }

  /** Data URL of the spreadsheet. */
  documentOf({ headInfo, data, tableName }: Sheet): string {
    const row = (tag: string, cells: string[]) =>
      `<tr>${cells.map((c) => `<${tag}>${escapeCell(c)}</${tag}>`).join('')}</tr>`;
    // `headInfo` decides the columns and their order for the header and the records alike. Fields
    // without an entry there are left out.
    const lines = [
      row(
        'th',
        headInfo.map(({ label }) => label),
      ),
      ...data.map((record) =>
        row(
          'td',
          headInfo.map(({ key }) => SheetExportUtil.fieldConvertString(record[key])),
        ),
      ),
    ];
    // The replacements are functions because `replace` would interpret patterns such as "$&" in a
    // plain replacement string.
    const html = this.template
      .replace('{worksheet}', () => escapeCell(tableName))
      .replace('{table}', () => lines.join(''));
    return this.uri + toBase64(encodeUtf8(html));
  }

  export(sheet: Sheet): void {
    saveFile(`${sheet.tableName}.xls`, this.documentOf(sheet));
  }
}
