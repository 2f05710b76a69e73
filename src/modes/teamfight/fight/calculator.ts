/**
 * Evaluates arithmetic formulas given as text. `filled` first puts numbers in place of the
 * placeholders; `calculate` then cuts the text into tokens and replaces each function call by its
 * result, for which `parseFunction` calls `calculate` again on compound arguments. The remaining
 * numbers, operators and brackets go to `evaluateExpression`, which works with one stack of values
 * and one of operators.
 */
type Token = string | number;

const RANKS: Record<string, number> = { '+': 1, '-': 1, '*': 2, '/': 2 };
/**
 * The empty string needs its own check, because Number('') is 0.
 */
const isNumber = (token: Token): boolean => token !== '' && !Number.isNaN(Number(token));

/** Evaluates formulas given as tokens. */
export class TeamFightBattleCalculator {
  evaluateExpression(tokens: readonly Token[]): number {
    const values: number[] = [];
    const operators: string[] = [];
    const apply = (): void => {
      // The right operand was pushed last and so comes off first; swapping them would break
      // subtraction and division.
      const [right, left] = [values.pop()!, values.pop()!];
      values.push(this.applyOp(left, right, operators.pop()!));
    };
    for (const token of tokens) {
      if (isNumber(token)) values.push(Number(token));
      else if (token === '(') operators.push(token);
      else if (token === ')') {
        while (operators.length && operators.at(-1) !== '(') apply();
        // Drops the opening bracket itself, which is never applied as an operator.
        operators.pop();
      } else {
        // Equal precedence also applies, which makes operators work from left to right: 8 - 3 - 2
        // becomes 5 - 2 = 3, not 8 - 1 = 7. In 8 - 2 * 3 the minus waits, so the result is 2.
        while (operators.length && this.precedence(operators.at(-1)!) >= this.precedence(token)) apply();
        operators.push(String(token));
      }
    }
    while (operators.length) apply();
    return values[0];
  }

  applyOp(left: number, right: number, operator: string): number {
    if (operator === '+') return left + right;
    if (operator === '-') return left - right;
    return operator === '*' ? left * right : left / right;
  }

  /** Precedence of an operator. Brackets have the lowest. */
  precedence(token: Token): number {
    // Rank 0 keeps an opening bracket on the stack until its closing one arrives.
    return RANKS[token] ?? 0;
  }
}

/** Evaluates formulas given as text, such as `max(1, 2 * 3) + 4`. */
export class TeamFightBattleCalculator2 extends TeamFightBattleCalculator {
  readonly mathFunctions: Record<string, ((...values: number[]) => number) | undefined> = {
    max: Math.max,
    min: Math.min,
    pow: (base, exponent) => base ** exponent,
    floor: Math.floor,
    ceil: Math.ceil,
    round: Math.round,
  };

  calculate(text: string): number {
    const tokens: Token[] = [];
    for (let at = 0; at < text.length; ) {
      // Characters that match nothing, such as spaces, give an empty piece and are skipped one at
      // a time.
      const [piece] = /^(\d[\d.]*|[a-z]+\(|[-+*/()])/i.exec(text.slice(at)) ?? [''];
      if (piece.length > 1 && piece.endsWith('(')) {
        const { result, end } = this.parseFunction(text, at);
        tokens.push(result);
        at = end + 1;
      } else {
        if (piece) tokens.push(piece);
        at += piece.length || 1;
      }
    }
    return this.evaluateExpression(tokens);
  }

  /** `end` is the position of the closing bracket. */
  parseFunction(text: string, start: number): { result: number; end: number } {
    const open = text.indexOf('(', start);
    const name = text.slice(start, open);
    // The check for an own property keeps inherited names such as toString from passing as
    // functions.
    const call = Object.hasOwn(this.mathFunctions, name) && this.mathFunctions[name];
    if (!call) throw new Error(`Unknown function: ${name}`);
    const parts = [''];
    let end = open + 1;
    for (let depth = 1; end < text.length; end++) {
      if (text[end] === '(') depth++;
      if (text[end] === ')' && !--depth) break;
      // Only commas of the outer call separate arguments. In max(1, min(2, 3)) the second comma is
      // at depth 2 and stays in the part for min.
      if (text[end] === ',' && depth === 1) parts.push('');
      else parts[parts.length - 1] += text[end];
    }
    // A plain number is parsed directly, anything else is calculated. An empty argument becomes
    // NaN and throws below.
    const values = parts.map((part) => (/[^\d.]/.test(part.trim()) ? this.calculate(part) : Number.parseFloat(part)));
    if (values.some(Number.isNaN)) throw new Error(`Invalid parameter in function ${name}`);
    return { result: call(...values), end };
  }
}

/** Replaces {0}, {1}… by values. Writes negative numbers as a subtraction, since the parser has no unary minus. */
export const filled = (text: string, values: readonly number[]): string =>
  text.replace(/\{(\d+)\}/g, (_, at) => {
    const value = values[at] ?? 0;
    // Fixed notation avoids exponents such as 1e-7, which the tokenizer cannot read.
    const plain = Number.isInteger(value) ? String(Math.abs(value)) : Math.abs(value).toFixed(6);
    // The brackets keep the sign with its number: 5*{0} with -3 becomes 5*(0-3), which is -15.
    return value < 0 ? `(0-${plain})` : plain;
  });
