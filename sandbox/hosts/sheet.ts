/**
 * Puts plain page elements over the game's canvas: a modal sheet that reports the pressed button,
 * and a single button that follows the canvas. Both build their nodes with one helper and share
 * the stylesheet that is added when the module loads. The sheet lies above the button, since its
 * z-index is 1000 against 900.
 */
const STYLE = `
.host-shade { position: fixed; inset: 0; z-index: 1000; background: #0007; display: flex; align-items: end; justify-content: center; }
.host-sheet { width: min(100%, 480px); padding: 20px; background: #f5f5f5; border-radius: 16px 16px 0 0; font: 16px sans-serif; color: #222; }
.host-sheet h3 { margin: 0 0 12px; font-size: 18px; }
.host-sheet p { margin: 8px 0; padding: 12px; background: #fff; border-radius: 8px; overflow-wrap: anywhere; }
.host-sheet button { width: 100%; margin-top: 8px; padding: 12px; border: 0; border-radius: 8px; background: #fff; font-size: 16px; }
.host-button { position: fixed; z-index: 900; padding: 0; border: 3px solid #fff; border-radius: 99px; background: #07a35a; color: #fff; font: bold 18px sans-serif; }
`;

/**
 * Texts go in through `textContent`, so markup in a title or label is shown as written and never
 * parsed.
 */
function element<Name extends keyof HTMLElementTagNameMap>(
  name: Name,
  className = '',
  text = '',
): HTMLElementTagNameMap[Name] {
  return Object.assign(document.createElement(name), { className, textContent: text });
}

document.head.append(element('style', '', STYLE));

/** Shows a dialog of the host on top of the game. Resolves with the pressed button. */
export function showSheet(title: string, words: readonly string[], buttons: readonly string[]): Promise<number> {
  const shade = element('div', 'host-shade');
  const sheet = element('div', 'host-sheet');
  sheet.append(element('h3', '', title), ...words.map((line) => element('p', '', line)));
  shade.append(sheet);
  document.body.append(shade);
  // Never rejects. With an empty `buttons` list it stays pending and the sheet stays on the page.
  return new Promise((choose) => {
    for (const [i, label] of buttons.entries()) {
      const button = element('button', '', label);
      button.onclick = () => {
        shade.remove();
        choose(i);
      };
      sheet.append(button);
    }
  });
}

export interface ButtonPlace {
  left: number;
  top: number;
  width: number;
  height: number;
  stageWidth: number;
  stageHeight: number;
}

/** Shows a button of the simulated host at the position that the game has requested. */
export function showButton(place: ButtonPlace, label: string, tap: () => void): { show(): void; hide(): void } {
  const button = element('button', 'host-button', label);
  button.onclick = tap;
  document.body.append(button);
  const lay = (): void => {
    // The canvas must exist before `showButton` is called, because `lay` also runs once
    // immediately.
    const { left, top, width, height } = document.querySelector('canvas')!.getBoundingClientRect();
    // Page pixels per stage unit. A canvas 360 px wide for a stage of 720 gives x = 0.5, so `left`
    // 100 lands 50 px right of the canvas edge.
    const [x, y] = [width / place.stageWidth, height / place.stageHeight];
    Object.assign(button.style, {
      left: `${left + place.left * x}px`,
      top: `${top + place.top * y}px`,
      width: `${place.width * x}px`,
      height: `${place.height * y}px`,
    });
  };
  addEventListener('resize', lay);
  lay();
  return {
    show() {
      button.hidden = false;
    },
    hide() {
      // Hides only the element; `lay` goes on following resizes, so `show` brings it back in the
      // right place.
      button.hidden = true;
    },
  };
}
