#!/usr/bin/env python3
"""Writes content/pictures/stage/Crowd.svg: people in the rows of a stand. Run it from the project's root after a change."""
import random

COLUMNS, ROWS = 26, 13
WIDTH, HEIGHT = 1024, 512
SKINS = ["#f2c6a0", "#e0a878", "#b97a4f", "#8a5636", "#f6d3b4"]
HAIRS = ["#2a1c17", "#4a2f20", "#7a5230", "#1d1a22", "#b98a4e", "#dcdce4"]
SHIRTS = ["#d8323c"] * 7 + ["#f4f4f6"] * 5 + ["#b3202c"] * 3 + ["#2c4f9e"] * 2 + ["#f5b83d", "#3a3f55", "#68a0dc", "#202a48"]

random.seed(11)
chance = random.random


def person(x, y, size):
    """Shoulders and head, seen from the front; a few hold up their arms or a scarf."""
    skin, hair, shirt = (random.choice(c) for c in (SKINS, HAIRS, SHIRTS))
    s = size
    parts = []
    if chance() < 0.16:  # arms up
        parts.append(f'<path d="M{x-.5*s:.0f} {y:.0f}L{x-.62*s:.0f} {y-1.05*s:.0f}M{x+.5*s:.0f} {y:.0f}'
                     f'L{x+.62*s:.0f} {y-1.05*s:.0f}" stroke="{skin}" stroke-width="{.2*s:.1f}"/>')
    parts.append(f'<path d="M{x-.68*s:.1f} {y+1.3*s:.1f}v{-1.0*s:.1f}q0 {-.5*s:.1f} {.68*s:.1f} {-.5*s:.1f}'
                 f't{.68*s:.1f} {.5*s:.1f}v{s:.1f}z" fill="{shirt}"/>')
    head = y - .55 * s
    parts.append(f'<ellipse cx="{x:.1f}" cy="{head:.1f}" rx="{.36*s:.1f}" ry="{.43*s:.1f}" fill="{skin}"/>')
    parts.append(f'<path d="M{x-.38*s:.1f} {head+.02*s:.1f}a{.38*s:.1f} {.46*s:.1f} 0 0 1 {.76*s:.1f} 0'
                 f'q{-.38*s:.1f} {-.3*s:.1f} {-.76*s:.1f} 0" fill="{hair}"/>')
    if chance() < 0.05:  # a scarf between the hands
        parts.append(f'<path d="M{x-.8*s:.0f} {y-1.2*s:.0f}h{1.6*s:.0f}v{.3*s:.0f}h{-1.6*s:.0f}z" fill="{random.choice(SHIRTS)}"/>')
    return "".join(parts)


lines = [
    "<!-- People in the rows of a stand. Written by tools/stadium/crowd.py. -->",
    f'<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}" data-alone="clamp" stroke-linecap="round" fill="none">',
    '<linearGradient id="shade" x2="0" y2="1"><stop stop-color="#0c1738" stop-opacity=".55"/>'
    '<stop offset="1" stop-color="#0c1738" stop-opacity=".1"/></linearGradient>',
    f'<rect width="{WIDTH}" height="{HEIGHT}" fill="#1a2750"/>']
step, size = WIDTH / COLUMNS, 22
for row in range(ROWS):
    y = (row + .62) * HEIGHT / ROWS
    lines.append(f'<path d="M0 {y+.75*size:.0f}h{WIDTH}v{size:.0f}h{-WIDTH}z" fill="#22356c"/>')
    for column in range(COLUMNS):
        if chance() < 0.94:
            x = (column + .5 + .5 * (row % 2)) * step % WIDTH + (chance() - .5) * 8
            lines.append(person(x, y + (chance() - .5) * 7, size * (0.92 + .16 * chance())))
    lines.append(f'<path d="M0 {y+1.05*size:.0f}h{WIDTH}v3h{-WIDTH}z" fill="#101b40"/>')
lines += [f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#shade)"/>', "</svg>", ""]
open("content/pictures/stage/Crowd.svg", "w").write("\n".join(lines))
