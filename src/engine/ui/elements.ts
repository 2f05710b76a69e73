/*
 * Registers the engine's components and layouts with the theme, so that skins can refer to them by
 * name. The work is done by the two loops at the end, which run when the module is loaded, so it
 * must be imported before skins that use these names are built.
 */
import { Bitmap } from '../display/Bitmap';
import { Container } from '../display/Container';
import { Shape } from '../display/Shape';
import { BitmapLabel } from '../text/BitmapLabel';
import { Label } from '../text/Label';
import { TextInput } from '../text/TextInput';
import { Button } from './Button';
import { Component } from './Component';
import { DataGroup } from './DataGroup';
import { Group } from './Group';
import { Image } from './Image';
import { ItemRenderer } from './ItemRenderer';
import { List } from './List';
import { BasicLayout } from './layout/BasicLayout';
import { HorizontalLayout, VerticalLayout } from './layout/LinearLayout';
import { TileLayout } from './layout/TileLayout';
import { ProgressBar } from './ProgressBar';
import { Rect } from './Rect';
import { Scroller } from './Scroller';
import { Slider } from './Slider';
import { TabBar } from './TabBar';
import { CheckBox, RadioButton, ToggleButton } from './ToggleButton';
import { theme } from './theme';
import { ViewStack } from './ViewStack';

/** The engine's components by their names in skins. */
const elements = {
  Bitmap,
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

/**
 * Layouts go to a registry of their own, apart from the elements.
 */
const layouts = { BasicLayout, HorizontalLayout, VerticalLayout, TileLayout };

// The shorthand keys above are the registered names, so renaming an import there also changes the
// name that skins must use.
for (const [name, type] of Object.entries(elements)) theme.elements.set(name, type);
for (const [name, type] of Object.entries(layouts)) theme.layouts.set(name, type);
