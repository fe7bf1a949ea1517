#!/usr/bin/env python3
"""Writes content/pictures/stage/Crowd.svg: people in the rows of a stand, in two blocks with steps between them. Run it
from the project's root after a change."""
import random

BLOCKS, SEATS, ROWS = 2, 13, 14
WIDTH, HEIGHT, STEPS = 1024, 512, 40
SKINS = ["#f4c9a4", "#e3ab7c", "#bd7f54", "#93603f", "#f8d8ba"]
HAIRS = ["#2a1c17", "#4a2f20", "#7a5230", "#1d1a22", "#b98a4e", "#dcdce4"]
SHIRTS = (["#4a68e8"] * 7 + ["#3550c4"] * 6 + ["#eef1fb"] * 4 + ["#2cc4be"] * 4 + ["#ffc43a"] * 2 +
          ["#7d92ee"] * 3 + ["#f0607a", "#9c6bf0"])

random.seed(7)
chance = random.random


def person(x, y, s):
    """Shoulders and head, seen from the front; some hold up their arms or a scarf."""
    skin, hair, shirt = (random.choice(c) for c in (SKINS, HAIRS, SHIRTS))
    parts = []
    if chance() < 0.14:  # arms up
        parts.append(f'<path d="M{x-.55*s:.0f} {y:.0f}l{-.1*s:.0f} {-1.0*s:.0f}M{x+.55*s:.0f} {y:.0f}l{.1*s:.0f} {-1.0*s:.0f}" '
                     f'stroke="{skin}" stroke-width="{.22*s:.1f}"/>')
    parts.append(f'<path d="M{x-.78*s:.1f} {y+1.5*s:.1f}v{-1.15*s:.1f}q0 {-.52*s:.1f} {.78*s:.1f} {-.52*s:.1f}'
                 f't{.78*s:.1f} {.52*s:.1f}v{1.15*s:.1f}z" fill="{shirt}"/>')
    head = y - .55 * s
    parts.append(f'<ellipse cx="{x:.1f}" cy="{head:.1f}" rx="{.38*s:.1f}" ry="{.45*s:.1f}" fill="{skin}"/>')
    parts.append(f'<path d="M{x-.4*s:.1f} {head+.02*s:.1f}a{.4*s:.1f} {.48*s:.1f} 0 0 1 {.8*s:.1f} 0'
                 f'q{-.4*s:.1f} {-.3*s:.1f} {-.8*s:.1f} 0" fill="{hair}"/>')
    if chance() < 0.05:  # a scarf between the hands
        parts.append(f'<path d="M{x-.8*s:.0f} {y-1.25*s:.0f}h{1.6*s:.0f}v{.34*s:.0f}h{-1.6*s:.0f}z" fill="#ffc43a"/>')
    return "".join(parts)


lines = [
    "<!-- People in the rows of a stand. Written by tools/stadium/crowd.py. -->",
    f'<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}" data-alone="clamp" stroke-linecap="round" fill="none">',
    '<linearGradient id="shade" x2="0" y2="1"><stop stop-color="#14125a" stop-opacity=".62"/>'
    '<stop offset="1" stop-color="#14125a" stop-opacity=".16"/></linearGradient>',
    f'<rect width="{WIDTH}" height="{HEIGHT}" fill="#2a3a9c"/>']
block, row_height, size = WIDTH / BLOCKS, HEIGHT / ROWS, 23
for row in range(ROWS):
    y = (row + .55) * row_height
    for i in range(BLOCKS):
        for seat in range(SEATS):
            if chance() < 0.97:
                x = i * block + STEPS / 2 + (seat + .5) * (block - STEPS) / SEATS + (chance() - .5) * 6
                lines.append(person(x, y + (chance() - .5) * 7, size * (0.92 + .16 * chance())))
        steps = i * block - STEPS / 2
        for x in {steps, steps + WIDTH if i == 0 else steps}:
            lines.append(f'<path d="M{x:.0f} {row*row_height:.1f}h{STEPS}v{row_height+1:.1f}h{-STEPS}z" fill="#8f9bd6"/>'
                         f'<path d="M{x:.0f} {row*row_height:.1f}h{STEPS}v{row_height/2:.1f}h{-STEPS}z" fill="#6f7cc0"/>')
lines += [f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#shade)"/>', "</svg>", ""]
open("content/pictures/stage/Crowd.svg", "w").write("\n".join(lines))
