#!/usr/bin/env python3
"""Draws the picture of the crowd, Crowd.svg, and CrowdMask.svg, in which red, green and blue mark the clothes that get
the stadium's three colours. Run by the build:

    crowd.py OUTPUT

The sheet has one band for each of FRAMES, from the top, and each band shows the same people in the same places.
content/materials/Stands.xml and content/templates/stage/CrowdGroup.xml rely on that order. Measures are centimetres
from the point between the feet; y goes up."""
import pathlib
import random
import sys
from collections import namedtuple
from types import SimpleNamespace

ACROSS, DOWN = 18, 1  # people in a band
CELL_WIDTH, CELL_HEIGHT, PIXELS = 130, 195, 1536
# How far they have stood up, from 0 to 1, and where heads and hands are in their to and fro, from -1 to 1.
FRAMES = [(0, -1), (0, 0), (0, 1), (0.4, 0), (0.8, 0), (1, -1), (1, 0), (1, 1)]

Paint = namedtuple("Paint", "picture mask", defaults=["#000"])
FIRST, SECOND, THIRD = Paint("#fff", "#f00"), Paint("#f4f4f4", "#0f0"), Paint("#fff", "#00f")
PALE = Paint("#fff", "#a50")  # a mixture of the first and the second
INK, CREAM, GOLD, MOUTH = Paint("#1c1a52"), Paint("#fff8e9"), Paint("#ffc021"), Paint("#7d1f3c")
TEAL, LAPIS, SKY, CORAL = Paint("#17c3bd"), Paint("#3f5cf0"), Paint("#58aef7"), Paint("#f56b6b")

SKINS = [Paint(c) for c in ("#ffd9b8", "#f7c59b", "#eeb384", "#f7c59b", "#d99a68", "#b87748", "#8f5a38")]
HAIRS = [Paint(c) for c in ("#2b1d24", "#43291f", "#1f1b30", "#6b4026", "#43291f", "#2b1d24", "#b8642c", "#dba94e")]
GREY = Paint("#dfe0ea")
TROUSERS = [Paint(c) for c in ("#27307e", "#3a4a9c", "#232055", "#5b5f8f")]
# Colours of the shirt, and of what is worn with it.
CLOTHES = ([(FIRST, SECOND)] * 5 + [(PALE, SECOND)] * 2 + [(SECOND, FIRST)] * 3 + [(THIRD, SECOND)] * 2 +
           [(FIRST, THIRD)] * 2 + [(GOLD, FIRST), (TEAL, SECOND), (SKY, SECOND), (CORAL, SECOND)])
PATTERNS = ["plain", "stripes", "plain", "hoop", "jacket", "sash", "plain", "sleeves"]
# Kind of person, hair, and something else on the face.
HEADS = ([("man", hair, extra) for hair, extra in [
    ("short", ""), ("short", "beard"), ("quiff", ""), ("curls", ""), ("cap", ""), ("short", "moustache"),
    ("quiff", "glasses"), ("beanie", ""), ("curls", "beard"), ("cap", "beard"), ("bald", "beard")]] +
    [("woman", hair, extra) for hair, extra in [
        ("long", ""), ("bun", ""), ("shawl", ""), ("tail", ""), ("bob", ""), ("long", "glasses"), ("shawl", ""),
        ("curls", "")]] +
    [("old", "bald", "moustache"), ("old", "bun", "glasses"), ("old", "short", "beard"),
     ("child", "cap", ""), ("child", "tail", "")])
# What the hands do while sitting, and while cheering.
ACTS = [("rest", "both"), ("clap", "clap"), ("rest", "fist"), ("folded", "both"), ("rest", "scarf"), ("chin", "fist"),
        ("rest", "wave"), ("flag", "flag"), ("rest", "both"), ("clap", "scarf"), ("folded", "wave"), ("rest", "fist")]


def darker(paint, share=0.8):
    digits = paint.picture[1:] if len(paint.picture) == 7 else "".join(2 * c for c in paint.picture[1:])
    return Paint("#" + "".join(f"{round(value * share):02x}" for value in bytes.fromhex(digits)), paint.mask)


class Drawing:
    """The picture and its mask, which get the same shapes."""

    def __init__(self):
        self.picture, self.mask = [], []

    def add(self, text, paint=Paint("")):
        self.picture.append(text.replace("PAINT", paint.picture))
        self.mask.append(text.replace("PAINT", paint.mask))

    def shape(self, path, paint):
        self.add(f'<path d="{path}" fill="PAINT"/>', paint)

    def line(self, path, width, paint):
        self.add(f'<path d="{path}" stroke="PAINT" stroke-width="{width}"/>', paint)

    def disc(self, x, y, radius, paint, tall=None):
        self.add(f'<ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{radius}" ry="{tall or radius}" fill="PAINT"/>', paint)

    def begin(self, x, y, more=""):
        self.add(f'<g transform="translate({x:.1f} {y:.1f}) {more}">')

    def end(self):
        self.add("</g>")


def make_people(count):
    chance = random.Random(11)

    def dealt(choices):
        cards = (choices * count)[:count]
        chance.shuffle(cards)
        return cards

    people = []
    for (kind, style, extra), skin, hair, (shirt, trim), pattern, (idle, cheer), trousers in zip(
            *map(dealt, (HEADS, SKINS, HAIRS, CLOTHES, PATTERNS, ACTS, TROUSERS))):
        people.append(SimpleNamespace(
            style=style, extra=extra, skin=skin, hair=GREY if kind == "old" else hair, shirt=shirt, trim=trim,
            pattern=pattern, idle=idle, cheer=cheer, trousers=trousers, size=0.86 if kind == "child" else 1,
            half={"man": chance.choice([21, 22, 25]), "old": 22}.get(kind, 19),  # half the body's width
            hat=chance.choice([FIRST, PALE, GOLD, CORAL if kind == "woman" else FIRST]),
            scarf=cheer != "scarf" and pattern == "plain" and chance.random() < 0.6,
            gaze=chance.uniform(-2.5, 2.5), lean=chance.uniform(-5, 5), turn=chance.choice([-1, 1])))
    return people


def hair_behind(d, p):
    if p.style == "long":
        d.shape("M-21 4q0 18 21 18t21-18l2-30q-23-8-46 0z", p.hair)
    elif p.style == "bob":
        d.shape("M-22 2q0 20 22 20t22-20l1-15q-23-7-46 0z", p.hair)
    elif p.style == "bun":
        d.disc(0, 22, 8.5, p.hair)
    elif p.style == "tail":
        d.shape("M10 17q18 6 18-12q0-12-5-22q-7 8-7 22z", p.hair)
    elif p.style == "curls":
        for x, y in [(-15, 3), (-13, 13), (-4, 18), (6, 18), (14, 12), (15, 3)]:
            d.disc(x, y, 8.5, p.hair)
    elif p.style == "shawl":
        d.shape("M-21 0q0 23 21 23t21-23q0-14 3-25q-24-18-48 0q3 11 3 25z", darker(p.hat, 0.88))


def hair_before(d, p):
    if p.style in ("short", "curls"):
        d.shape("M-18 0q-3 21 18 21t18-21l-4 9q-14 3-28 0z", p.hair)
    elif p.style == "quiff":
        d.shape("M-18 0q-3 16 7 19q10 8 26 4q6-8 3-23l-4 10q-14-3-28 0z", p.hair)
    elif p.style in ("long", "tail", "bun"):
        d.shape("M-19-3q-2 24 19 24t19-24q-6 8-13 14q-10-8-25-14z", p.hair)
    elif p.style == "bob":
        d.shape("M-19-4q-2 25 19 25t19-25l-4 11h-30z", p.hair)
    elif p.style == "bald":
        d.line("M-16.5 2l1.5 6M16.5 2l-1.5 6", 5, p.hair)
    elif p.style == "cap":
        d.shape("M-18 7q0 16 18 16t18-16z", p.hat)
        d.line(f"M{p.gaze - 16:.1f} 7.5q18 3 37-1", 5, darker(p.hat, 0.7))
    elif p.style == "beanie":
        d.shape("M-18 8q1 17 18 17t18-17z", p.hat)
        d.line("M-16 9q16 3 32 0", 7, SECOND)
        d.disc(0, 26, 4.5, SECOND)
    elif p.style == "shawl":
        d.shape("M-15 5q4 11 15 11t15-11q-9 2-15 7q-6-5-15-7z", p.hair)
        d.line("M-18-4q0 23 18 23t18-23q-4-16-18-17t-18 17", 6, p.hat)


def face(d, p, shouting):
    if p.extra == "beard":
        d.shape("M-17 0q-1-22 17-22t17 22l-4-6q-13 3-26 0z", p.hair)
    d.begin(p.look, 0)
    if p.extra == "glasses":
        for x in (-7, 7):
            d.disc(x, 1, 6.5, INK)
            d.disc(x, 1, 4.8, CREAM)
    for x in (-6.5, 6.5):
        d.disc(x, 1, 2.3, INK, 2.9)
    if shouting:
        d.shape("M-7-6h14q0-9.5-7-9.5t-7 9.5z", MOUTH)
        d.line("M-4.5-7h9", 2, CREAM)
    else:
        d.line("M-5-8.5q5-4.5 10 0", 2.2, CREAM if p.extra == "beard" else MOUTH)
    if p.extra == "moustache":
        d.line("M-7-7q7 4 14 0", 4.5, p.hair)
    d.end()


def body(d, p, height):
    """From the shoulders down."""
    w = p.half
    d.shape(f"M{-w} {-height}V-11q0 12 13 12H{w - 13}q13 0 13-12V{-height}z", p.shirt)
    if p.pattern == "stripes":
        d.shape(f"M-13 0h8V{-height}h-8zM5 0h8V{-height}h-8z", p.trim)
    elif p.pattern == "hoop":
        d.shape(f"M{-w}-14H{w}v-10H{-w}z", p.trim)
    elif p.pattern == "sash":
        d.shape(f"M{5 - w}-2l9 3L{w} {8 - height}v-8h-6z", p.trim)
    elif p.pattern == "jacket":
        d.shape(f"M-8 1h16l-2 {-height - 1}h-12z", p.trim)
    d.disc(0, 0, 8, darker(p.skin), 7)
    if p.scarf:
        d.line("M-13 0q13-10 26 0M8-5l2-22", 9, p.trim)
        d.shape("M4.5-13h9l.5-6h-9z", GOLD)


def hands(p, rise, beat):
    """Elbow and hand of each arm, relative to the middle of the shoulders; x goes outwards."""
    w = p.half
    down = (w + 6, -26, w - 8, -38)
    idle = {"rest": (down, down),
            "folded": ((w + 5, -25, -9, -23), (w + 5, -26, -9, -27)),
            "clap": ((w + 5, -26, 7 + 3.5 * beat, -13),) * 2,
            "chin": (down, (w + 1, -27, 9, -1)),
            "flag": (down, (w + 6, -25, w + 5, -6))}[p.idle]
    cheer = {"both": ((w + 11 + 2 * beat, 16 + 2 * beat, w + 14 + 6 * beat, 38 + 6 * beat),) * 2,
             "clap": ((w + 9, 20, 11 + 6 * beat, 47),) * 2,
             "fist": ((w + 9, -22, w + 9, -5 - 4 * beat), (w + 12 - 3 * beat, 12 + 8 * beat, w + 8, 37 + 10 * beat)),
             "wave": ((w + 8 - 3 * beat, 19, w + 7 - 12 * beat, 43), (w + 8 + 3 * beat, 19, w + 7 + 12 * beat, 43)),
             "scarf": ((w + 9, 20, 37 - 5 * beat, 48 + 4 * beat), (w + 9, 20, 37 + 5 * beat, 48 - 4 * beat)),
             "flag": (down, (w + 9, 12, w + 5 + 4 * beat, 33))}[p.cheer]
    arms = []
    for low, high in zip(idle, cheer):
        arm = [a + (b - a) * rise for a, b in zip(low, high)]
        swing = 24 * rise * (1 - rise)  # arms go outwards while they rise
        arms.append((arm[0] + swing, arm[1], arm[2] + swing, arm[3]))
    return arms


def held(d, p, arms, rise, beat):
    (_, _, left, left_y), (_, _, right, right_y) = arms
    if p.cheer == "scarf" and rise > 0:
        way = f"M{-left - 5:.1f} {left_y + 4:.1f}Q0 {(left_y + right_y) / 2 + 8:.1f} {right + 5:.1f} {right_y + 4:.1f}"
        d.add(f'<path d="{way}" stroke="PAINT" stroke-width="17" stroke-linecap="butt"/>', FIRST)
        d.add(f'<path d="{way}" stroke="PAINT" stroke-width="17" stroke-linecap="butt" stroke-dasharray="0 12 12 0"/>',
              SECOND)
    elif p.cheer == "flag":
        d.begin(right, right_y, f"rotate({-beat * (2 + 10 * rise):.1f}) scale({0.7 + 0.3 * rise:.2f})")
        d.line("M0-4V46", 2.5, CREAM)
        way = 1 - 2 * (rise > 0)
        wave = 5 * (beat or 0.3)
        d.shape(f"M0 46q{way * 11} {wave} {way * 22} 0t{way * 22} 0v-26q{way * -11} {-wave} {way * -22} 0t{way * -22} 0z"
                if rise > 0 else f"M0 46q12 {wave - 4} 23-14q-10 {-wave - 6}-23-10z", p.hat)
        if rise > 0:
            d.disc(way * 22, 33, 7, SECOND)
        d.end()


def person(d, p, rise, beat):
    beat *= p.turn
    cheering = rise == 1
    hip = 40 + 22 * rise + (2.5 * beat if cheering else 0)
    d.line(f"M-10 {hip:.1f}L-11 9M10 {hip:.1f}L11 9", 17, p.trousers)
    d.begin(0, hip + 42)
    p.look = p.gaze + (0 if cheering else 0.9 * beat)
    head = (p.lean * -0.3, 18, f"rotate({p.lean + beat * (4 if cheering else 1.5):.1f}) scale({p.size ** -0.7:.2f})")
    if p.style != "shawl":
        d.begin(*head)
        hair_behind(d, p)
        d.end()
    body(d, p, 44)
    d.begin(*head)
    if p.style == "shawl":
        hair_behind(d, p)
    elif p.style not in ("long", "bob"):
        for x in (-17, 17):
            d.disc(x, -1, 3.6, darker(p.skin, 0.92))
    d.disc(0, 0, 17, p.skin, 18.5)
    face(d, p, rise > 0.5)
    hair_before(d, p)
    d.end()

    arms = hands(p, rise, beat)
    held(d, p, arms, rise, beat)
    sleeve = darker(p.trim if p.pattern == "sleeves" else p.shirt, 0.86)
    for side, (ex, ey, hx, hy) in zip((-1, 1), arms):
        shoulder, elbow, hand = f"{side * (p.half - 3)} -8", f"{side * ex:.1f} {ey:.1f}", f"{side * hx:.1f} {hy:.1f}"
        d.line(f"M{shoulder}L{elbow}", 12, sleeve)
        covered = p.pattern == "jacket" or p.style == "shawl"
        d.line(f"M{elbow}L{hand}", 10 if covered else 8.5, sleeve if covered else darker(p.skin, 0.95))
        d.disc(side * hx, hy, 6, p.skin)
    d.end()


def main(output):
    d = Drawing()
    people = make_people(ACROSS * DOWN)
    for band, (rise, beat) in enumerate(FRAMES):
        for i, p in enumerate(people):
            d.begin((i % ACROSS + 0.5) * CELL_WIDTH, (band * DOWN + i // ACROSS + 1) * CELL_HEIGHT - 2,
                    f"scale({p.size} {-p.size})")
            person(d, p, rise, beat)
            d.end()
    start = ('<svg data-alone="clamp" data-scale="1" xmlns="http://www.w3.org/2000/svg" '
             f'width="{PIXELS}" height="{PIXELS}" preserveAspectRatio="none" '
             f'viewBox="0 0 {ACROSS * CELL_WIDTH} {len(FRAMES) * DOWN * CELL_HEIGHT}" '
             'fill="none" stroke-linecap="round" stroke-linejoin="round">')
    output.mkdir(parents=True, exist_ok=True)
    for name, parts in (("Crowd", d.picture), ("CrowdMask", d.mask)):
        (output / f"{name}.svg").write_text("\n".join([start, *parts, "</svg>"]))


if __name__ == "__main__":
    main(pathlib.Path(sys.argv[1]))
