import { createElement, type ComponentProps, type JSX } from 'react';
import { joinClasses } from './classNames';

/** A part that is no more than an element with its name and its look. */
export function part<Tag extends keyof JSX.IntrinsicElements>(tag: Tag, slot: string, own: string) {
  return ({ className, ...props }: ComponentProps<Tag> & { className?: string }) =>
    createElement(tag, { 'data-slot': slot, ...props, className: joinClasses(own, className) });
}
