import { renderHost } from '../renderHost';
import { Box } from './box';
import { Label } from './label';
import { stage } from './stage';

const PROMPT_COLOR = '#9A6486';

/**
 * One line of text that the player can change. While it has the focus a field of the page lies over it, so that
 * keyboards, selection and Chinese input work as everywhere. Events: 'input' and 'keyup' after each change and
 * key, 'enter', 'focus', 'blur'.
 */
export class Input extends Box {
  prompt = '';
  /** 0: no limit. */
  maxChars = 0;
  password = false;
  /** How the text looks; its font, size and colour may be set. */
  readonly label = new Label();
  private content = '';
  private field: HTMLInputElement | null = null;

  constructor() {
    super();
    this.addChild(this.label);
    this.label.valign = 'middle';
    this.label.overflow = 'hidden';
    this.label.edges = { left: 0, right: 0, top: 0, bottom: 0 };
    this.on('click', this, this.focus);
  }

  get text(): string {
    return this.content;
  }
  set text(text: string | number) {
    this.content = this.cut(String(text ?? ''));
    if (this.field) this.field.value = this.content;
    this.show();
  }
  get fontSize(): number {
    return this.label.fontSize;
  }
  set fontSize(size: number) {
    this.label.fontSize = size;
  }
  private colour = '#5E2750';
  get color(): string {
    return this.colour;
  }
  set color(color: string) {
    this.colour = color;
    this.show();
  }

  /** Opens the page's field over the node. */
  focus(): void {
    const { canvas } = renderHost;
    if (this.field || !canvas?.parentElement || this.destroyed) return;
    const field = document.createElement('input');
    field.type = this.password ? 'password' : 'text';
    field.value = this.content;
    if (this.maxChars > 0) field.maxLength = this.maxChars;
    field.addEventListener('input', () => this.typed());
    field.addEventListener('keyup', (event) => {
      this.event('keyup', event.key);
      if (event.key === 'Enter' && !event.isComposing) {
        this.event('enter');
        this.blur();
      }
    });
    field.addEventListener('blur', () => this.blur());
    this.field = field;
    this.lay(field, canvas);
    canvas.parentElement.append(field);
    this.label.visible = false;
    field.focus();
    this.event('focus');
  }

  blur(): void {
    const { field } = this;
    if (!field) return;
    this.field = null;
    field.remove();
    this.label.visible = true;
    this.show();
    this.event('blur');
  }

  private typed(): void {
    this.content = this.field?.value ?? this.content;
    this.event('input');
  }

  private cut(text: string): string {
    return this.maxChars > 0 ? text.slice(0, this.maxChars) : text;
  }

  private show(): void {
    const empty = this.content === '';
    this.label.text = empty ? this.prompt : this.password ? '•'.repeat(this.content.length) : this.content;
    this.label.color = empty ? PROMPT_COLOR : this.colour;
  }

  /** Puts the field exactly over the node. */
  private lay(field: HTMLInputElement, canvas: HTMLCanvasElement): void {
    const from = this.localToStage({ x: 0, y: 0 });
    const to = this.localToStage({ x: this.width, y: this.height });
    const scale = stage.clientScaleX;
    const size = (this.label.fontSize * (to.y - from.y)) / (this.height || 1);
    Object.assign(field.style, {
      position: 'absolute',
      left: `${canvas.offsetLeft + from.x * scale}px`,
      top: `${canvas.offsetTop + from.y * scale}px`,
      width: `${(to.x - from.x) * scale}px`,
      height: `${(to.y - from.y) * scale}px`,
      boxSizing: 'border-box',
      margin: '0',
      padding: '0',
      border: 'none',
      outline: 'none',
      background: 'transparent',
      color: this.colour,
      textAlign: this.label.align,
      font: `${this.label.weight} ${size * scale}px ${this.label.font}`,
    });
  }

  protected override displayChanged(): void {
    if (this.displayed) this.show();
    else this.blur();
  }
}
