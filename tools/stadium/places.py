#!/usr/bin/env python3
"""Builds the surroundings of the small pitches, in the language of the career's map and with its things.

    places.py MAP_FOLDER SOURCE_FOLDER TARGET_FOLDER

content/stage/places/README.md describes the sources; content/shaders/stadium/Place.glsl draws the result.
"""
import math
import struct
import sys
from collections import defaultdict
from pathlib import Path

sys.path.insert(0, str(Path(__file__).resolve().parents[1] / "map"))
import scenery
from scenery import FINISHES, dot, middle, minus, normal_of, times

SUN = (-0.55, 0.62, -0.56)  # direction towards it
LIT, SHADED = (1.1, 1.07, 1.0), (0.56, 0.6, 0.82)
EYES = [(x, y, z) for x in (-14, 14) for y in (0.4, 8) for z in (-52, -2)]  # cameras are always between these points
CREASE = math.cos(math.radians(50))  # an edge is shaded smooth if the direction changes by less
PATTERN_METRES, RIPPLE_METRES = 2, (9, 14)


def upright(outline):
    return [[(x, y, 0) for x, y in outline]]


def pane(width, height, top=None):
    top = width if top is None else top
    return upright(dict.fromkeys([(-width / 2, 0), (width / 2, 0), (top / 2, height), (-top / 2, height)]))


def arch(width, height):
    side = [(0.5, -height), (0.5, -0.62 * width), (0.45, -0.42 * width), (0.3, -0.22 * width)]
    return upright([(x * width, height + y) for x, y in side + [(0, 0)] + [(-x, y) for x, y in side[::-1]]])


def rod(thickness, *ends):
    start, end = ends[:3], ends[3:]
    across = normal_of([start, end, minus(start, (0.01, 0.02, 1))])
    other = normal_of([start, end, minus(start, across)])
    corners = [[(a * u + b * v) * thickness / 2 for u, v in zip(across, other)]
               for a, b in ((1, 1), (-1, 1), (-1, -1), (1, -1))]
    return scenery.loft([[minus(point, corner) for corner in corners] for point in (start, end)])


scenery.SOLIDS.update(
    pane=lambda n, sides: pane(*n),
    arch=lambda n, sides: arch(*n),
    disc=lambda n, sides: upright([(x, y) for x, _, y in scenery.ring(n[0], 0, n[-1], sides or 12)]),
    rod=lambda n, sides: rod(*n))


def outward_normals(piece):
    """The normals of flat pieces point to the pitch, or up."""
    center = middle([p for face in piece.faces for p in face])
    for face in piece.faces:
        normal = normal_of(face)
        if piece.flat:
            outwards = (0, 1, 0)
        else:
            outwards = minus((0, 2, -20) if len(piece.faces) == 1 else middle(face), center)
        yield normal if dot(normal, outwards) >= 0 else minus((0, 0, 0), normal)


def rounded(normal, neighbours):
    mean = middle([other for other in neighbours if dot(normal, other) > CREASE])
    return tuple(x / math.sqrt(dot(mean, mean)) for x in mean)


def texture_coordinates(point, normal, piece):
    x, y, z = point
    if piece.finish == "ripples":
        return x / RIPPLE_METRES[0], z / RIPPLE_METRES[1]
    is_round = len(piece.faces) > 6
    u, v = (x, y) if is_round else (z, y) if abs(normal[0]) > 0.75 else (x, z) if normal[1] > 0.95 else (x, y)
    return u / PATTERN_METRES, v / PATTERN_METRES


def shaded(color, normal, share_of_height):
    """The colour in this light; things are darker near the ground."""
    sun = min(max(dot(normal, SUN) * 0.85 + 0.32, 0), 1) * (0.62 + 0.38 * share_of_height)
    return times(color, [dark + (bright - dark) * min(sun * 1.2, 1) for dark, bright in zip(SHADED, LIT)])


def seen_faces(piece, color):
    """The faces that cameras can see, each with its distance and its packed points."""
    normals = list(outward_normals(piece))
    meeting = defaultdict(list)
    for face, normal in zip(piece.faces, normals):
        for point in face:
            meeting[point].append(normal)
    low, high = min(p[1] for p in meeting), max(p[1] for p in meeting)
    finish = (FINISHES.index(piece.finish) + 1) / len(FINISHES) if piece.finish else 0

    for face, normal in zip(piece.faces, normals):
        if all(dot(normal, minus(eye, face[0])) <= 0 for eye in EYES):
            continue
        points = []
        for point in face if dot(normal_of(face), normal) > 0 else face[::-1]:
            smooth = rounded(normal, meeting[point])
            height = (point[1] - low) / (high - low) if high - low > 0.9 and not piece.flat else 1
            paint = color if piece.glows else shaded(color, smooth, height)
            points.append(struct.pack("<12f", *point, *smooth, *texture_coordinates(point, normal, piece),
                                      *(min(c, 1) for c in paint), finish))
        yield middle(face)[2], points


def mesh_of(pieces, colors):
    """Near faces come first, so that hidden ones aren't painted. Equal points are shared."""
    mesh, numbers = scenery.Mesh(), {}
    for _, points in sorted(face for piece in pieces for face in seen_faces(piece, colors[piece.color])):
        corners = [numbers.setdefault(point, len(numbers)) for point in points]
        for second, third in zip(corners[1:], corners[2:]):
            mesh.indices += [corners[0], second, third]
    mesh.points = list(numbers)
    return mesh


def main(shared, source, target):
    colors, blocks, kinds = scenery.read(shared, source)
    target.mkdir(parents=True, exist_ok=True)
    for name, (kind, _) in kinds.items():
        if kind == "end":
            mesh_of(scenery.pieces_of(name, blocks, colors), colors).write(target / f"{name}.mesh")


if __name__ == "__main__":
    main(*map(Path, sys.argv[1:]))
