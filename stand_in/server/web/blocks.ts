/** The blocks that sample pages are made of. */
import { TEACHER } from '../cast';
import { type Html, html } from './html';

export const header = (above: string, title: string, below: string) =>
  html`<header><p>${above}</p><h1>${title}</h1><p>${below}</p></header>`;

export const card = (title: string, content: Html | Html[]) => html`<section><h2>${title}</h2>${content}</section>`;

/**
 * The cells follow the order in which the caller writes the keys; each key is the small label
 * below its value.
 */
export function figures(values: Record<string, string | number>): Html {
  const cells = Object.entries(values).map(([label, value]) => html`<div><b>${value}</b><small>${label}</small></div>`);
  return html`<section class="figures">${cells}</section>`;
}

/**
 * The value is coloured by isGood, green by default and red when false. Content may be a finished
 * template, such as a meter, or plain text, which html escapes.
 */
export const row = (content: Html | string, value: string | number, isGood = true) =>
  html`<div class="row"><div>${content}</div><b class="${isGood ? 'good' : 'bad'}">${value}</b></div>`;

/**
 * The bar stops at full width, so callers may pass more than 100: 150 percent draws the same bar
 * as 100.
 */
export const meter = (label: string, percent: number) =>
  html`${label}<div class="meter"><i style="width: ${Math.min(100, percent)}%"></i></div>`;

export const teacherSays = (text: string) =>
  html`<section><div class="row"><img src="/pictures/${TEACHER}-portrait.svg" alt="">
    <div><b>${TEACHER} 老师</b><p>${text}</p></div></div></section>`;

/** A row with one of the profile tab's icons, such as "group". */
export const iconRow = (icon: string, title: string, text: string) =>
  html`<div class="row"><img class="icon" src="/assets/images/mine/mine_${icon}.png" alt="">
    <div><b>${title}</b><p>${text}</p></div></div>`;

export const numbered = (items: string[]) => html`<ol>${items.map((item) => html`<li>${item}</li>`)}</ol>`;

export const empty = (text: string) => html`<section class="empty">${text}</section>`;

/** Buttons by element id, pinned to the bottom edge. The first is the main one. */
export const footer = (buttons: Record<string, string>) =>
  html`<footer>${Object.entries(buttons).map(([id, label]) => html`<button id="${id}">${label}</button>`)}</footer>`;

/**
 * Months count from 0 in JavaScript, hence the + 1. The day is taken in the server's time zone: 5
 * March gives 3月5日.
 */
export const dayText = (date: Date) => `${date.getMonth() + 1}月${date.getDate()}日`;

/**
 * Full minutes are rounded down, so 45 gives 45秒, and both 60 and 119 give 1分钟.
 */
export const durationText = (seconds: number) =>
  seconds < 60 ? `${Math.round(seconds)}秒` : `${Math.floor(seconds / 60)}分钟`;
