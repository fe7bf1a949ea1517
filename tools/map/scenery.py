#!/usr/bin/env python3
"""Builds the meshes of the career's map from content/map/*.scenery, with light and shadows in the points' colours.

    scenery.py SOURCE_FOLDER TARGET_FOLDER

content/map/README.md describes the sources, engine/draw/MeshFile.h the result.
"""
import math
import struct
import sys
from dataclasses import dataclass, field, replace
from pathlib import Path

SUN = (-0.52, 0.76, -0.39)  # direction towards it
PLACE_LENGTH = 130  # as in Map.xml
LIT, SHADED, SHADOW = (1.04, 1.03, 1.0), (0.58, 0.6, 0.8), (0.72, 0.74, 0.88)
MODIFIERS = {"at", "turn", "scale", "times", "places", "around", "sides"}
FINISHES = ["bricks", "planks", "scales", "ripples", "glow"]  # the map uses only the last
SWITCHES = {"mirror", *FINISHES}


def minus(a, b):
    return tuple(x - y for x, y in zip(a, b))


def dot(a, b):
    return sum(x * y for x, y in zip(a, b))


def times(a, b):
    return tuple(x * y for x, y in zip(a, b))


def middle(points):
    return tuple(sum(axis) / len(points) for axis in zip(*points))


def normal_of(face):
    a, b = minus(face[1], face[0]), minus(face[2], face[0])
    n = (a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0])
    length = math.sqrt(dot(n, n)) or 1
    return tuple(x / length for x in n)


# ---- Shapes: lists of faces, always convex


def ring(rx, y, rz, sides):
    angles = [2 * math.pi * (i + 0.5) / sides for i in range(sides)]
    return [(rx * math.cos(a), y, rz * math.sin(a)) for a in angles]


def rectangle(width, y, depth):
    return [(x * width / 2, y, z * depth / 2) for x, z in ((1, 1), (-1, 1), (-1, -1), (1, -1))]


def loft(rings):
    faces = [rings[0], rings[-1]]
    for low, high in zip(rings, rings[1:]):
        faces += [[low[i - 1], low[i], high[i], high[i - 1]] for i in range(len(low))]
    faces = [list(dict.fromkeys(tuple(round(x, 5) + 0 for x in p) for p in face)) for face in faces]
    return [face for face in faces if len(face) > 2]


def ball(radii, sides, lowest):
    rx, ry, rz = radii * 3 if len(radii) == 1 else radii
    steps = max(2, sides // 4) * (2 if lowest else 1)
    angles = [lowest + (math.pi / 2 - lowest) * i / steps for i in range(steps + 1)]
    return loft([ring(rx * math.cos(a), ry * math.sin(a), rz * math.cos(a), sides) for a in angles])


def box(width, height, depth, top_width=None, top_depth=None):
    top = rectangle(width, height, depth) if top_width is None else rectangle(top_width, height, top_depth)
    return loft([rectangle(width, 0, depth), top])


def cone(radius, height, top=0, *, sides):
    return loft([ring(radius, 0, radius, sides), ring(top, height, top, sides)])


def trail(width, *way):
    points = list(zip(way[::2], way[1::2]))
    for _ in range(3 if width > 4 else 2):  # rounds its corners
        cuts = [(ax + (bx - ax) * t, az + (bz - az) * t) for (ax, az), (bx, bz) in zip(points, points[1:])
                for t in (0.25, 0.75)]
        points = [points[0], *cuts, points[-1]]
    edges = []
    for before, (x, z), after in zip(points[:1] + points, points, points[1:] + points[-1:]):
        dx, dz = minus(after, before)
        half = width / 2 / math.hypot(dx, dz)
        edges.append(((x - dz * half, 0, z + dx * half), (x + dz * half, 0, z - dx * half)))
    ends = [[(x + px, 0, z + pz) for px, _, pz in ring(width / 2, 0, width / 2, 12)] for x, z in (points[0], points[-1])]
    return [[a[0], a[1], b[1], b[0]] for a, b in zip(edges, edges[1:])] + ends


SOLIDS = {
    "box": lambda n, sides: box(*n),
    "cone": lambda n, sides: cone(*n, sides=sides or 8),
    "post": lambda n, sides: cone(n[0], n[1], n[0], sides=sides or 8),
    "ball": lambda n, sides: ball(n, sides or 8, -math.pi / 2),
    "dome": lambda n, sides: ball(n, sides or 8, 0),
}
FLATS = {
    "tile": lambda n, sides: [rectangle(n[0], 0, n[1])],
    "patch": lambda n, sides: [ring(n[0], 0, n[-1], sides or min(32, 8 + 2 * int(max(n))))],
    "trail": lambda n, sides: trail(*n),
}


@dataclass
class Piece:
    faces: list
    color: str
    flat: bool
    finish: str

    @property
    def glows(self):
        return self.finish == "glow"


@dataclass
class Statement:
    where: str
    verb: str
    numbers: list = field(default_factory=list)
    color: str = ""
    modifiers: dict = field(default_factory=dict)


# ---- Reading


def parse(where, words):
    statement = Statement(where, words[0])
    numbers = statement.numbers
    for word in words[1:]:
        if word in MODIFIERS:
            numbers = statement.modifiers[word] = []
        elif word in SWITCHES:
            statement.modifiers[word] = []
        elif word[0] in "-.0123456789":
            numbers.append(float(word))
        else:
            statement.color = word
    return statement


def read(*folders):
    """Returns the colours, the statements of each thing and model, and the kind and light of each."""
    colors, blocks, kinds = {"tint": (1, 1, 1)}, {}, {}
    for file in [file for folder in folders for file in sorted(folder.glob("*.scenery"))]:
        for number, line in enumerate(file.read_text().splitlines(), 1):
            words = line.split("# ")[0].replace(",", " ").split()
            if not words:
                continue
            if line[0] == " ":
                block.append(parse(f"{file}:{number}", words))
            elif words[0] == "colors":
                colors.update({name: rgb(value) for name, value in zip(words[1::2], words[2::2])})
            else:
                block = blocks[words[1]] = []
                kinds[words[1]] = (words[0], rgb(words[3]) if words[2:3] == ["light"] else (1, 1, 1))
    return colors, blocks, kinds


def rgb(text):
    return tuple(byte / 255 for byte in bytes.fromhex(text[1:]))


# ---- Placing


def turned(point, degrees):
    """Rotated about z, then x, then y, like the game's objects."""
    p = list(point)
    for angle, (a, b) in ((degrees[2], (0, 1)), (degrees[0], (1, 2)), (degrees[1], (2, 0))):
        if angle:
            cos, sin = math.cos(math.radians(angle)), math.sin(math.radians(angle))
            p[a], p[b] = p[a] * cos - p[b] * sin, p[a] * sin + p[b] * cos
    return p


def placings(modifiers):
    """For each copy that a statement asks for, a function that moves a point to the copy."""
    scale, turn, at = modifiers.get("scale", [1]), modifiers.get("turn", [0]), modifiers.get("at", [0, 0])
    scale = scale * 3 if len(scale) == 1 else scale
    turn = [0, turn[0], 0] if len(turn) == 1 else turn
    at = [at[0], 0, at[1]] if len(at) == 2 else at
    count, *step = modifiers.get("times", [1, 0, 0, 0])
    places = modifiers.get("places", [0, 0])
    spokes = int(modifiers.get("around", [1])[0])

    def placing(offset, spoke, side):
        def place(point):
            p = [a + b + c for a, b, c in zip(turned(times(point, scale), turn), at, offset)]
            return times(turned(p, (0, 360 * spoke / spokes, 0)), (side, 1, 1))
        return place

    return [placing((x + i * step[0], i * step[1], z + i * step[2]), spoke, side)
            for x, z in zip(places[::2], places[1::2]) for i in range(int(count)) for spoke in range(spokes)
            for side in ((1, -1) if "mirror" in modifiers else (1,))]


def pieces_of(name, blocks, colors):
    pieces = []
    for s in blocks[name]:
        if s.color not in colors and s.color not in ("", "paint"):
            sys.exit(f"{s.where}: there is no colour '{s.color}'")
        if s.verb in blocks:
            parts = [replace(p, color=s.color) if p.color == "paint" and s.color else p
                     for p in pieces_of(s.verb, blocks, colors)]
        elif shape := SOLIDS.get(s.verb) or FLATS.get(s.verb):
            faces = shape(s.numbers, int(s.modifiers.get("sides", [0])[0]))
            finish = next((word for word in FINISHES if word in s.modifiers), "")
            parts = [Piece(faces, s.color or "paint", s.verb in FLATS, finish)]
        else:
            sys.exit(f"{s.where}: there is no '{s.verb}'")
        pieces += [replace(part, faces=[[place(p) for p in face] for face in part.faces])
                   for place in placings(s.modifiers) for part in parts]
    return pieces


# ---- Shadows: outlines on the ground, as (x, z) and counter-clockwise


def side_of(a, b, p):
    return (b[0] - a[0]) * (p[1] - a[1]) - (b[1] - a[1]) * (p[0] - a[0])


def hull(points):
    def half(points):
        chain = []
        for p in points:
            while len(chain) > 1 and side_of(chain[-2], chain[-1], p) <= 1e-6:
                chain.pop()
            chain.append(p)
        return chain[:-1]
    points = sorted(set(points))
    return half(points) + half(points[::-1])


def clipped(outline, window):
    for a, b in zip(window, window[1:] + window[:1]):
        kept = []
        for p, q in zip(outline, outline[1:] + outline[:1]):
            here, there = side_of(a, b, p), side_of(a, b, q)
            if here >= 0:
                kept.append(p)
            if here * there < 0:
                kept.append(tuple(u + (v - u) * here / (here - there) for u, v in zip(p, q)))
        outline = kept
    return outline


def extent(outline):
    xs, zs = zip(*outline)
    return min(xs), max(xs), min(zs), max(zs)


def shadows_of(solids):
    """Their outlines; small things have none."""
    outlines = [hull([(x - y * SUN[0] / SUN[1], z - y * SUN[2] / SUN[1]) for face in solid.faces for x, y, z in face])
                for solid in solids if not solid.glows]
    return [outline for outline in outlines
            if len(outline) > 2 and sum(side_of(outline[0], p, q) for p, q in zip(outline, outline[1:])) > 3]


# ---- Meshes


class Mesh:
    def __init__(self):
        self.points, self.indices = [], []

    def add(self, face, normal, color, tinted=False):
        """`tinted` sets the points' alpha to 0: the material's colour tints them."""
        if dot(normal_of(face), normal) < 0:
            face = face[::-1]
        first = len(self.points)
        self.points += [struct.pack("<12f", *p, *normal, 0, 0, *(min(c, 1) for c in color), not tinted) for p in face]
        for i in range(1, len(face) - 1):
            self.indices += [first, first + i, first + i + 1]

    def write(self, path):
        path.write_bytes(struct.pack("<IfI", 0, 0, len(self.points)) + b"".join(self.points) +
                         struct.pack(f"<I{len(self.indices)}I2I", len(self.indices) // 3, *self.indices, 0, 0))


def solid_mesh(solids, colors, light):
    mesh = Mesh()
    for solid in solids:
        center = middle([p for face in solid.faces for p in face])
        for face in solid.faces:
            normal = normal_of(face)
            if dot(normal, minus(middle(face), center)) < 0:
                normal = minus((0, 0, 0), normal)
            if normal[1] < -0.8 or (normal[2] > 0.8 and normal[1] < 0.05):
                continue  # never seen, because the camera looks down, and along z
            sun = max(dot(normal, SUN), 0) / SUN[1]
            shade = times([dark + (bright - dark) * min(sun, 1.15) for dark, bright in zip(SHADED, LIT)], light)
            color = colors[solid.color]
            mesh.add(face, normal, color if solid.glows else times(color, shade), solid.color == "tint")
    return mesh


def ground_mesh(flats, shadows, colors, light):
    """The flat pieces in drawing order, each followed by the shadows on it."""
    mesh = Mesh()
    shadows = [(outline, extent(outline)) for outline in shadows]
    for flat in flats:
        color = colors[flat.color] if flat.glows else times(colors[flat.color], light)
        for face in flat.faces:
            window = hull([(x, z) for x, _, z in face])
            mesh.add([(x, 0, z) for x, z in window], (0, 1, 0), color)
            left, right, near, far = extent(window)
            for outline, box in [] if flat.glows else shadows:
                if box[0] < right and box[1] > left and box[2] < far and box[3] > near:
                    if len(shade := hull(clipped(outline, window))) > 2:
                        mesh.add([(x, 0, z) for x, z in shade], (0, 1, 0), times(color, SHADOW))
    return mesh


def main(source, target):
    colors, blocks, kinds = read(source)
    target.mkdir(parents=True, exist_ok=True)
    before = []  # shadows of the place before, which may cross the border
    for name, (kind, light) in kinds.items():
        if kind == "thing":
            continue
        pieces = pieces_of(name, blocks, colors)
        solids, flats = [p for p in pieces if not p.flat], [p for p in pieces if p.flat]
        solid_mesh(solids, colors, light).write(target / f"{name}.mesh")
        if kind == "place":
            shadows = shadows_of(solids)
            ground_mesh(flats, before + shadows, colors, light).write(target / f"{name}Ground.mesh")
            before = [[(x, z - PLACE_LENGTH) for x, z in outline] for outline in shadows]


if __name__ == "__main__":
    main(Path(sys.argv[1]), Path(sys.argv[2]))
