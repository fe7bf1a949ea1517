#!/usr/bin/env python3
"""Draws the balls' textures: the function `street` makes Street.svg, which content calls balls/Street.

    balls.py <folder to write to>

Common balls are panels in plain colours, premium ones have a picture, and the dearest have layers, gold and glow."""
import sys
from pathlib import Path
from random import Random

from sphere import (EIGHT, ENDS, POLES, SIX, TWELVE, TWENTY, Leather, disc, petal, polar, polygon, ring,
                    rosette, scattered, star, turned, wavy)

INK, WHITE, CREAM = "#1c1a52", "#ffffff", "#fff4dc"
GOLD, GOLD_DEEP, GOLD_LIGHT = "#ffc021", "#c9780a", "#fff0a8"
DESIGNS = []


def design(function):
    DESIGNS.append(function)
    return function


def panels(ball, pentagons, hexagons, seam=.9):
    ball.paint(TWELVE, pentagons, polygon(5, 20.1 - seam))
    ball.paint(TWENTY, hexagons, polygon(6, 23.8 - seam, 30))


def strips(ball, colors, seam):
    """Three strips on each side of a cube, like on old balls."""
    heights = (-45, -18.4, 18.4, 45)  # the directions of the strips' corners
    arcs = (54.7, 46.5, 46.5, 54.7)
    corners = [polar(arc - seam, height) for arc, height in zip(arcs, heights)]
    for color, (x0, y0), (x1, y1) in zip(colors, corners, corners[1:]):
        y0, y1 = y0 + seam / 2, y1 - seam / 2
        ball.paint(SIX, color, [(-x0, y0), (x0, y0), (x1, y1), (-x1, y1)])


def sparkles(ball, count, color, size, seed=1):
    chance = Random(seed)
    for place in scattered(count, chance):
        reach = size * chance.uniform(.4, 1)
        ball.paint([place], color, star(4, reach, reach * .28))


def gem(ball, places, radius, deep, light):
    ball.paint(places, GOLD_DEEP, disc(radius + 3.6))
    ball.paint(places, GOLD_LIGHT, disc(radius + 2.4))
    ball.paint(places, deep, polygon(8, radius))
    ball.paint(places, light, polygon(8, radius * .62))
    ball.paint(places, WHITE, disc(radius * .2, -radius * .3, radius * .3))


# Common

@design
def street(ball):
    ball.dye("#33364a")
    panels(ball, "#ff7a1a", "#8c92a6 #9aa0b2 #80869b", 1.5)
    ball.paint(scattered(46, Random(2)), "#d9dce690", petal(-8, 8, .8), turned(petal(2, 11, .6), 30))


@design
def beach(ball):
    ball.dye(WHITE)
    for i, color in enumerate(("#f5394c", "#ffd21e", "#2b8ff2", "#2fc457")):
        ball.paint(POLES, color, [(0, 0)] + [polar(90.2, 90 * i + step * 5) for step in range(-5, 6)])
    ball.paint(POLES, WHITE, disc(17))


@design
def training(ball):
    ball.dye("#a3b01e")
    panels(ball, "#e9fa3c", "#e9fa3c", .6)
    ball.paint(TWELVE, "#2346c8", ring(polygon(5, 18), 6))


@design
def leather(ball):
    ball.dye("#46240f")
    strips(ball, ("#b06c36", "#c47f44", "#a4602e"), 1.3)
    ball.paint(ENDS, CREAM, *([(x - 1.4, -7), (x + 1.4, -7), (x + 1.4, 7), (x - 1.4, 7)] for x in range(-18, 19, 9)))


@design
def stripes(ball):
    ball.dye(WHITE)
    for radius, color in ((81, "#2b5fe8"), (63, WHITE), (45, "#2b5fe8"), (27, WHITE), (11, "#f5394c")):
        ball.paint(POLES, color, disc(radius))


@design
def patchwork(ball):
    ball.dye("#5a3a2c")
    panels(ball, "#f5e6c4", "#e8606a #58b0d8 #f2b93c #72b868 #a47ad0 #f08a48 #3c9a9a")
    ball.paint(TWELVE, "#e8606a #3c9a9a #a47ad0", disc(3.5), *rosette(5, disc(2.2, 9)))
    ball.paint(TWENTY, CREAM, *rosette(12, [(16, -.7), (22.5, -.7), (22.5, .7), (16, .7)], 15))


@design
def pepper(ball):
    ball.dye(CREAM)
    pod = [(x, y + x * x / 70 - 4) for x, y in petal(-20, 31, 9.5, belly=.22)]
    gloss = [(x, y + x * x / 70 - 8) for x, y in petal(-12, 11, 1.5)]
    stalk = [(-12, -11), (-15, -3), (-10, 1), (-16, 3), (-14, 9), (-21, 5), (-28, 11), (-30, 7), (-22, 0), (-20, -7)]
    for color, outline in (("#e0202c", pod), ("#ff9a8a", gloss), ("#1f9a3c", stalk)):
        ball.paint(TWELVE, color, outline)
    ball.paint(TWENTY, "#f2b93c", disc(2.5))


# Premium

@design
def comet(ball):
    ball.dye("#16268c")
    sparkles(ball, 60, "#bfe2ff", 3.5)
    for color, end, width in (("#2b6ff2", 78, 15), ("#58d5ff", 64, 10), (WHITE, 48, 5)):
        ball.paint(ENDS, color, *rosette(3, petal(12, end + 10, width, 85, .25)))
    ball.paint(ENDS, "#58d5ff", disc(23))
    ball.paint(ENDS, WHITE, disc(19))
    ball.paint(ENDS, GOLD, star(5, 18, 8))


@design
def lagoon(ball):
    ball.dye("#0a6fa8")
    for i, color in enumerate(("#0a9cb8", "#17c9c4", "#7aeede", "#ffe9b0")):
        ball.paint(ENDS, WHITE, wavy(9 - i, 84 - 17 * i, 4, 20 * i))
        ball.paint(ENDS, color, wavy(9 - i, 81 - 17 * i, 4, 20 * i + 3))
    ball.paint(ENDS, "#ff6a55", *rosette(5, petal(-5, 23, 6, 14, .3)))
    ball.paint(ENDS, CREAM, *rosette(5, disc(1.3, 7, .8)), *rosette(5, disc(1, 13, 2)))


@design
def storm(ball):
    ball.dye("#2a2d52")
    for color, size in (("#454b7c", 1), ("#6c75a8", .62)):
        ball.paint(EIGHT, color, disc(18 * size), *rosette(6, disc(10 * size, 19 * size), 30 * size))
    bolt = [(-4, -36), (15, -36), (5, -10), (20, -10), (-12, 38), (-3, 4), (-18, 4)]
    for color, size in ((INK, 1.2), ("#ffd21e", 1), ("#fffbd0", .5)):
        ball.paint(SIX, color, [(x * size, y * size) for x, y in bolt])


@design
def compass(ball):
    ball.dye("#17566e")
    ball.paint(EIGHT, GOLD, star(4, 9, 3))
    for color, radius in ((GOLD_DEEP, 43), (GOLD, 41.5), ("#f7e8c4", 37)):
        ball.paint(SIX, color, disc(radius))
    ball.paint(SIX, "#17566e", *rosette(24, [(31, -.6), (36, -.6), (36, .6), (31, .6)]))
    for reach, turn, left, right in ((25, 45, "#17566e", "#58a8c0"), (40, 0, "#b71d2e", "#f5604c")):
        ball.paint(SIX, left, *rosette(4, [(0, 0), (7, 7), (reach, 0)], turn))
        ball.paint(SIX, right, *rosette(4, [(0, 0), (7, -7), (reach, 0)], turn))
    ball.paint(SIX, GOLD, disc(4))


@design
def ember(ball):
    ball.dye("#ffe05a")
    for color, seam in (("#ff8a1e", .9), ("#d8301e", 2.3), ("#5a1a1e", 3.8), ("#261a22", 6)):
        panels(ball, color, color, seam)
    ball.paint(TWELVE, "#ff6a1e", *rosette(5, petal(-2, 14, 2.6, 30)))
    ball.paint(TWELVE, "#ffe05a", disc(2.6))


@design
def mosaic(ball):
    ball.dye(CREAM)
    ball.paint(TWELVE, "#1f2f9e", polygon(5, 36, 36))
    ball.paint(TWENTY, CREAM, star(6, 13, 8))
    ball.paint(TWENTY, "#f08a1e", star(6, 10, 6))
    for color, outer, turn in ((CREAM, 28, 0), ("#17c3bd", 25, 0), (CREAM, 16.5, 18), ("#1f2f9e", 14, 18), (GOLD, 8, 0)):
        ball.paint(TWELVE, color, star(10, outer, outer * .72, turn))


@design
def turbo(ball):
    ball.dye("#f4f6fc")
    ball.paint(ENDS, "#23233a", *rosette(6, petal(10, 98, 13, 70, .6)))
    ball.paint(ENDS, "#f5223f", *rosette(6, petal(10, 92, 9.5, 64, .6), 3))
    for color, radius in (("#23233a", 26), ("#c4cce0", 22), ("#23233a", 18)):
        ball.paint(ENDS, color, disc(radius))
    ball.paint(ENDS, WHITE, *rosette(8, petal(3, 18, 2.2, 40)))
    ball.paint(ENDS, "#f5223f", disc(5))


@design
def neon(ball):
    ball.dye("#120a2e")
    for places, color, outline in ((TWENTY, "#3cff8a", lambda r: polygon(6, r + 1.5, 30)),
                                   (TWELVE, "#ff3cd2", lambda r: polygon(5, r - 1.5))):
        ball.paint(places, color + "40", ring(outline(21.5), 9))
        ball.paint(places, color, ring(outline(19), 3.6))
        ball.paint(places, "#ffffffd0", ring(outline(17.7), 1))
    ball.paint(TWELVE, "#3ce8ff", disc(3.5))


# VIP and legends

@design
def royal(ball):
    ball.dye(GOLD)
    ball.paint(TWELVE, GOLD_DEEP, polygon(5, 34.5, 36))
    ball.paint(TWELVE, "#56189e", polygon(5, 33, 36))
    ball.paint(TWELVE, "#7c34d8", disc(22))
    crown = [(-12, 9), (-17, -9), (-7, -1), (0, -15), (7, -1), (17, -9), (12, 9)]
    ball.paint(TWELVE, GOLD, crown)
    ball.paint(TWELVE, GOLD_LIGHT, [(-12, 10), (12, 10), (12, 14), (-12, 14)], *(disc(2.6, *tip) for tip in crown[1::2]))
    ball.paint(TWELVE, "#f5223f", disc(2.8, 0, 3))
    gem(ball, TWENTY, 5, "#b7102e", "#ff4a64")


@design
def eclipse(ball):
    ball.dye("#150f38")
    sparkles(ball, 70, GOLD_LIGHT, 4)
    for step in range(8):
        ball.paint(ENDS, "#b43cd820", disc(78 - 4 * step))
    ball.paint(ENDS, "#f0701e", *rosette(12, petal(20, 66, 7, 0, .35, 5), 15))
    ball.paint(ENDS, GOLD, star(12, 76, 36))
    ball.paint(ENDS, GOLD_LIGHT, star(12, 56, 35), disc(39))
    ball.paint(ENDS, WHITE, disc(36))
    ball.paint(ENDS, "#0c0824", disc(33, 2, 2))
    ball.paint(ENDS, WHITE, [(x - 24, y - 24) for x, y in star(4, 20, 4)])


@design
def diamond(ball):
    ball.dye(WHITE)
    shades, chance = "#e6fbff #a4e6ff #62c4f8 #3a94ea #c9d2ff #86f0f4 #2a6cd8".split(), Random(3)
    for place in TWELVE:
        for turn in range(36, 396, 72):
            a, b, tip = polar(37, turn), polar(37, turn + 72), polar(19, turn + 36)
            for facet in ([a, b, tip], [a, tip, polar(19, turn - 36)], [(0, 0), tip, polar(19, turn - 36)]):
                middle = [sum(parts) / 3 for parts in zip(*facet)]
                ball.paint([place], chance.choice(shades),
                           [(x * .94 + middle[0] * .06, y * .94 + middle[1] * .06) for x, y in facet])
    sparkles(ball, 22, WHITE, 15)


@design
def phoenix(ball):
    ball.dye("#5c0a28")
    for i, color in enumerate(("#b7102e", "#f0401e", "#ff8a1e")):
        ball.paint(ENDS, color, *rosette(14, petal(25, 104 - 15 * i, 8, 10, .6, 5), 13 * i))
    ball.paint(ENDS, GOLD, disc(53))
    ball.paint(ENDS, "#7a0c2c", disc(50))
    for color, width in (("#ff8a1e", 5), (GOLD_LIGHT, 2.4)):
        feathers = [turned(petal(2, 48 - 5 * i, width, -26, .6), -28 + 17 * i) for i in range(4)]
        feathers += [turned(petal(4, 44, width * .8, -26, .7), 88), turned(petal(4, 49, width, 0, .7), 90)]
        ball.paint(ENDS, color, *feathers, *([(-x, y) for x, y in feather] for feather in feathers))
    ball.paint(ENDS, GOLD, turned(petal(-26, 18, 7, 0, .6), 90), disc(6, 1, -25), [(5, -29), (15, -23), (4, -21)],
               [(3, -30), (-5, -42), (-4, -33), (-13, -36), (-7, -29), (-14, -27), (-4, -23)])
    ball.paint(ENDS, "#5c0a28", disc(1.3, 2.5, -26))


@design
def titan(ball):
    ball.dye("#3ce8ff")
    for color, radius in (("#161c30", 53.2), ("#dfe6f2", 50), ("#8794ae", 46)):
        ball.paint(SIX, color, polygon(4, radius, 45))
    ball.paint(SIX, "#a9b6cc", *rosette(2, [(0, 0), polar(46, 45), polar(46, -45)]))
    ball.paint(SIX, "#39425c", *rosette(8, disc(2.6, 33), 22.5), polygon(8, 27, 22.5))
    ball.paint(SIX, WHITE, *rosette(8, disc(1.4, 33), 22.5))
    ball.paint(SIX, GOLD, ring(polygon(8, 24, 22.5), 4))
    for color, radius in (("#0a6fa8", 17), ("#3ce8ff", 13), (WHITE, 7)):
        ball.paint(SIX, color, disc(radius))
    ball.paint(EIGHT, GOLD_DEEP, polygon(3, 19, 60))
    ball.paint(EIGHT, GOLD, polygon(3, 14, 60))


@design
def aurora(ball):
    ball.dye("#3a1488", "#101858", "#0a2a5c", "#101858", "#3a1488")
    for color, radius, waves, turn in (("#ff5ad8", 34, 3, 0), ("#3cc8ff", 56, 5, 30), ("#3cffa8", 80, 4, 10)):
        for width in range(3, 24, 3):
            ball.paint(POLES, color + "38", ring(wavy(waves, radius, 8, turn), width))
        ball.paint(POLES, "#ffffffe0", ring(wavy(waves, radius, 8, turn), 1.5))
    sparkles(ball, 60, WHITE, 6)


@design
def dragon(ball):
    ball.dye("#06402c")
    for row, radius in enumerate(range(88, 30, -11)):
        for color, size in ((GOLD, 1), ("#0b7a44", .84), ("#2fc46a", .45)):
            width = (5.5 + radius / 13) * size
            ball.paint(ENDS, color, *rosette(18, petal(radius - 14 * size, radius + 14 * size, width), 10 * row))
    for color, radius in ((GOLD, 35), ("#2a0a14", 32), ("#e0401e", 28), ("#ff9a1e", 23), ("#ffe45a", 15)):
        ball.paint(ENDS, color, disc(radius))
    ball.paint(ENDS, "#14060c", turned(petal(-27, 27, 6), 90))
    ball.paint(ENDS, WHITE, disc(4, -11, -12))


@design
def simurgh(ball):
    ball.dye("#2a0f6e")
    for row, (end, color) in enumerate(((102, "#e83ca8"), (78, "#7c44f0"), (54, "#12b8c4"))):
        count, turn, eye = (10, 10, 8)[row], 18 * row, end - 16
        ball.paint(ENDS, GOLD, *rosette(count, petal(end - 52, end, 15 - row * 1.5, 0, .65), turn))
        ball.paint(ENDS, color, *rosette(count, petal(end - 50, end - 3, 13 - row * 1.5, 0, .67), turn))
        for shade, radius in ((GOLD_LIGHT, 6.5), ("#17c3bd", 5), (INK, 3)):
            ball.paint(ENDS, shade, *rosette(count, disc(radius, eye), turn))
    ball.paint(ENDS, GOLD, star(8, 25, 14, 22.5))
    gem(ball, ENDS, 10, "#c4107a", "#ff6ac4")


@design
def meteor(ball):
    ball.dye("#ffd83c")
    for color, end, width, turn in (("#ff7a1e", 112, 13, 0), ("#e0281e", 88, 11, 15), ("#fff0a8", 66, 7, 0)):
        ball.paint(ENDS, color, *rosette(12, petal(30, end, width, 28, .4, 6), turn))
    rock = [polar(47 + 3.5 * (i * 5 % 3 - 1), 360 * i / 14) for i in range(14)]
    ball.paint(ENDS, WHITE, [(x * 1.07, y * 1.07) for x, y in rock])
    ball.paint(ENDS, "#3a2a44", rock)
    for radius, x, y in ((12, -16, -17), (8, 21, -14), (10, 10, 24), (6, -24, 16), (4, 5, -35), (4, 33, 10)):
        ball.paint(ENDS, "#7a6488", disc(radius + 2, x, y))
        ball.paint(ENDS, "#1e1428", disc(radius, x - .6, y - .6))
        ball.paint(ENDS, "#ff6a1e", disc(radius * .55, x, y))
        ball.paint(ENDS, "#ffe45a", disc(radius * .28, x, y))


def main(folder):
    folder.mkdir(parents=True, exist_ok=True)
    for draw in DESIGNS:
        ball = Leather()
        draw(ball)
        (folder / f"{draw.__name__.capitalize()}.svg").write_text(ball.drawing())


if __name__ == "__main__":
    main(Path(sys.argv[1]))
