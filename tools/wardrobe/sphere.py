"""Draws on a ball. An outline is a list of points on flat paper, in degrees of arc from its middle. A Place puts this
paper on the ball. The result is a texture: its width goes once around the ball, its height from pole to pole."""
from itertools import product
from math import asin, atan2, ceil, cos, dist, hypot, pi, radians, sin, sqrt, tau

WIDTH, HEIGHT = 512, 256


# Places

def dot(a, b):
    return a[0] * b[0] + a[1] * b[1] + a[2] * b[2]


def unit(vector):
    length = hypot(*vector)
    return tuple(part / length for part in vector)


class Place:
    """A point of the ball, and the direction of the paper's x axis there."""

    def __init__(self, middle, towards):
        m = self.middle = unit(middle)
        x = self.x = unit([t - dot(towards, m) * part for t, part in zip(towards, m)])
        self.y = (x[1] * m[2] - x[2] * m[1], x[2] * m[0] - x[0] * m[2], x[0] * m[1] - x[1] * m[0])  # down, as in drawings

    def point(self, x, y):
        arc = hypot(x, y) or 1e-9
        up, out = cos(radians(arc)), sin(radians(arc)) / arc
        return tuple(m * up + (a * x + b * y) * out for m, a, b in zip(self.middle, self.x, self.y))


def facing(middles, others):
    """Places whose x axis points to the nearest of the others."""
    return [Place(middle, max((o for o in others if o != middle), key=lambda o: dot(o, middle))) for middle in middles]


def cyclic(y, z):
    points = [(0, a, b) for a, b in product((y, -y), (z, -z))]
    return [point[i:] + point[:i] for i in range(3) for point in points]


def scattered(count, chance):
    """Places all over the ball, evenly but not in rows, with random directions."""
    places = []
    for i in range(count):
        y, around = 1 - (2 * i + 1) / count, i * pi * (3 - sqrt(5))
        middle = (sqrt(1 - y * y) * cos(around), y, sqrt(1 - y * y) * sin(around))
        places.append(Place([part + chance.uniform(-.6, .6) / sqrt(count) for part in middle],
                            [chance.uniform(-1, 1) for _ in range(3)]))
    return places


GOLDEN = (1 + sqrt(5)) / 2
_twelve, _eight = cyclic(1, GOLDEN), list(product((1, -1), repeat=3))
_six = [(0, 0, 1), (0, 0, -1), (1, 0, 0), (-1, 0, 0), (0, 1, 0), (0, -1, 0)]
TWELVE = facing(_twelve, _twelve)  # the pentagons of a football
TWENTY = facing(_eight + cyclic(GOLDEN, 1 / GOLDEN), _twelve)  # the hexagons of a football
SIX = [Place(middle, middle[1:] + middle[:1]) for middle in _six]  # the sides of a cube
EIGHT = facing(_eight, _six)  # the corners of a cube
ENDS = [Place((0, 0, 1), (1, 0, 0)), Place((0, 0, -1), (-1, 0, 0))]  # front and back
POLES = SIX[4:]


# Outlines

def polar(radius, degrees):
    return radius * cos(radians(degrees)), radius * sin(radians(degrees))


def polygon(corners, radius, turn=0):
    return [polar(radius, turn + 360 * i / corners) for i in range(corners)]


def disc(radius, x=0, y=0):
    return [(x + a, y + b) for a, b in polygon(10 + int(min(radius, 30) * 1.6), radius)]


def star(points, outer, inner, turn=0):
    return [polar(inner if i % 2 else outer, turn + 180 * i / points) for i in range(2 * points)]


def wavy(waves, radius, swing, turn=0):
    steps = waves * 14
    return [polar(radius + swing * cos(tau * i / 14), turn + 360 * i / steps) for i in range(steps)]


def petal(start, end, width, curl=0, belly=.5, wave=0):
    """A petal outwards along x with pointed ends, widest at the fraction `belly`. Its tip is bent by `curl` degrees."""
    def edge(share, side):
        swell = share / belly if share < belly else (1 - share) / (1 - belly)
        turn = radians(curl * share + wave * sin(share * tau))
        out, aside = start + (end - start) * share, side * width * sin(swell * pi / 2)
        return out * cos(turn) - aside * sin(turn), out * sin(turn) + aside * cos(turn)
    return [edge(i / 14, 1) for i in range(14)] + [edge(i / 14, -1) for i in range(14, 0, -1)]


def ring(outline, width):
    """A band along the inside of an outline around the middle."""
    closed = outline + outline[:1]
    return closed + [(x - x * width / hypot(x, y), y - y * width / hypot(x, y)) for x, y in reversed(closed)]


def turned(outline, degrees):
    c, s = polar(1, degrees)
    return [(x * c - y * s, x * s + y * c) for x, y in outline]


def rosette(count, outline, turn=0):
    return [turned(outline, turn + 360 * i / count) for i in range(count)]


# The leather

def flat(point):
    return WIDTH * (.5 + atan2(point[0], point[2]) / tau), HEIGHT * (.5 - asin(max(-1, min(1, point[1]))) / pi)


def rolled_off(place, outline):
    """SVG path data. Edges follow great circles; an outline around a pole is closed along the texture's border."""
    corners = [place.point(x, y) for x, y in outline]
    points = [flat(corners[0])]
    for a, b in zip(corners, corners[1:] + corners[:1]):
        steps = ceil(dist(a, b) / (.015 if max(abs(a[1]), abs(b[1])) > .9 else .07))
        for step in range(1, steps + 1):
            x, y = flat(unit([p + (q - p) * step / steps for p, q in zip(a, b)]))
            points.append((x + WIDTH * round((points[-1][0] - x) / WIDTH), y))
    if lap := WIDTH * round((points[-1][0] - points[0][0]) / WIDTH):
        points = [(x + lap * n, y) for n in (-1, 0, 1) for x, y in points]
        border = -1 if place.middle[1] > 0 else HEIGHT + 1
        points += [(points[-1][0], border), (points[0][0], border)]
        shifts = [0]
    else:
        left, right = min(points)[0], max(points)[0]
        shifts = [n * WIDTH for n in range(-2, 3) if left + n * WIDTH < WIDTH and right + n * WIDTH > 0]
    return "".join("M" + " ".join(f"{x + shift:.1f} {y:.1f}" for x, y in points) + "Z" for shift in shifts)


class Leather:
    def __init__(self):
        self.layers = []

    def dye(self, *colors):
        """The background: one colour, or several from pole to pole."""
        stops = "".join(f'<stop offset="{i / max(len(colors) - 1, 1):.2f}" stop-color="{color}"/>'
                        for i, color in enumerate(colors))
        self.layers.append(f'<linearGradient id="ground" x2="0" y2="1">{stops}</linearGradient>'
                           f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#ground)"/>')

    def paint(self, places, color, *outlines):
        """Draws each outline at each place. If `color` names several colours, the places use them in turn."""
        colors = color.split()
        for i, place in enumerate(places):
            for outline in outlines:
                self.layers.append(f'<path fill="{colors[i % len(colors)]}" d="{rolled_off(place, outline)}"/>')

    def drawing(self):
        return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}" data-scale="1.5" '
                'data-alone="repeat">\n' + "\n".join(self.layers) + "\n</svg>\n")
