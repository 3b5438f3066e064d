export * from './focus_node';
export { TextEditingController, type TextSelection } from './text_editing_controller';
export * from './text_field';
export { countCharacters } from './text_limits';
