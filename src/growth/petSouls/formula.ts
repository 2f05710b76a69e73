/**
 * Calculates a formula from the tables, such as "{0}*0.5+20": numbers, placeholders for values, + - * / and brackets. Invalid parts count
 * as 0. The formula is never executed as code.
 */
export function evaluate(formula: string, values: readonly number[]): number {
  const parts = String(formula).match(/\{\d+\}|\d+(?:\.\d+)?|\S/g) ?? [];
  let at = 0;

  const single = (): number => {
    const part = parts[at++] ?? '';
    if (part === '-') return -single();
    if (part === '(') {
      const inner = sum();
      return parts[at++] === ')' ? inner : Number.NaN;
    }
    return part.startsWith('{') && part.length > 1 ? (values[Number(part.slice(1, -1))] ?? 0) : Number.parseFloat(part);
  };
  const product = (): number => {
    let value = single();
    while (parts[at] === '*' || parts[at] === '/') value = parts[at++] === '*' ? value * single() : value / single();
    return value;
  };
  const sum = (): number => {
    let value = product();
    while (parts[at] === '+' || parts[at] === '-') value = parts[at++] === '+' ? value + product() : value - product();
    return value;
  };

  const result = sum();
  return at === parts.length && Number.isFinite(result) ? result : 0;
}
