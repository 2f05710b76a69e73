import { Container } from '../display/Container';
import { Shape } from '../display/Shape';
import { BitmapLabel } from '../text/BitmapLabel';
import { Label } from '../text/Label';
import { TextInput } from '../text/TextInput';
import { Button, CheckBox, RadioButton, ToggleButton } from './Button';
import { Component } from './Component';
import { Group } from './Group';
import { Image } from './Image';
import { ItemRenderer } from './ItemRenderer';
import { DataGroup, List } from './List';
import { BasicLayout, HorizontalLayout, TileLayout, VerticalLayout } from './layouts';
import { Rect } from './Rect';
import { ProgressBar, Slider } from './range';
import { Scroller } from './Scroller';
import { TabBar, ViewStack } from './TabBar';
import { type ElementClass, theme } from './theme';

/** Every component of the engine under the name that it has in skins. */
export const elements = {
  Container,
  Shape,
  Group,
  Image,
  Rect,
  Label,
  BitmapLabel,
  TextInput,
  Component,
  Button,
  ToggleButton,
  CheckBox,
  RadioButton,
  Slider,
  ProgressBar,
  ItemRenderer,
  DataGroup,
  List,
  TabBar,
  ViewStack,
  Scroller,
};

export const layouts = { BasicLayout, HorizontalLayout, VerticalLayout, TileLayout };

for (const [name, type] of Object.entries(elements)) theme.elements.set(name, type as unknown as ElementClass);
for (const [name, type] of Object.entries(layouts)) theme.layouts.set(name, type);
