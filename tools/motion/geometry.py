"""Vectors, and rotations as lists of matrix rows."""
from math import asin, atan2, cos, degrees, radians, sin, sqrt


def add(a, b): return [a[0] + b[0], a[1] + b[1], a[2] + b[2]]
def sub(a, b): return [a[0] - b[0], a[1] - b[1], a[2] - b[2]]
def dot(a, b): return a[0] * b[0] + a[1] * b[1] + a[2] * b[2]
def length(a): return sqrt(dot(a, a))
def unit(a): return [x / length(a) for x in a]
def cross(a, b): return [a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]]
def mixed(a, b, share): return [x + (y - x) * share for x, y in zip(a, b)]
def times(m, v): return [x * v[0] + y * v[1] + z * v[2] for x, y, z in m]
def turned(m): return list(zip(*m))


def after(a, b):
    """The rotation b, and then a."""
    (b0, b1, b2), (b3, b4, b5), (b6, b7, b8) = b
    return [(x * b0 + y * b3 + z * b6, x * b1 + y * b4 + z * b7, x * b2 + y * b5 + z * b8) for x, y, z in a]


def ramp(value, start, end):
    """Rises smoothly from 0 at the start to 1 at the end."""
    t = max(0, min(1, (value - start) / (end - start)))
    return t * t * (3 - 2 * t)


def about(axis, angle):
    """A rotation about an axis; the angle is in radians."""
    if length(axis) < 1e-6: return euler(0, 0, 0)
    x, y, z = unit(axis)
    s, c, d = sin(angle), cos(angle), 1 - cos(angle)
    return [[c + x * x * d, x * y * d - z * s, x * z * d + y * s],
            [x * y * d + z * s, c + y * y * d, y * z * d - x * s],
            [x * z * d - y * s, y * z * d + x * s, c + z * z * d]]


def swing(a, b):
    """The shortest rotation from direction a to direction b."""
    return about(cross(a, b), atan2(length(cross(a, b)), dot(a, b)))


def between(a, b, share):
    """Interpolates from rotation a to b, on the shortest path."""
    if share <= 0 or share >= 1: return a if share <= 0 else b
    way = after(turned(a), b)
    axis = [way[2][1] - way[1][2], way[0][2] - way[2][0], way[1][0] - way[0][1]]
    return after(a, about(axis, share * atan2(length(axis), way[0][0] + way[1][1] + way[2][2] - 1)))


def euler(x, y, z):
    """A rotation about z, then x, then y; degrees."""
    x, y, z = radians(x), radians(y), radians(z)
    sx, cx, sy, cy, sz, cz = sin(x), cos(x), sin(y), cos(y), sin(z), cos(z)
    return [(cy * cz + sy * sx * sz, sy * sx * cz - cy * sz, sy * cx),
            (cx * sz, cx * cz, -sx),
            (cy * sx * sz - sy * cz, sy * sz + cy * sx * cz, cy * cx)]


def angles(m):
    return [degrees(a) for a in (asin(max(-1, min(1, -m[1][2]))), atan2(m[0][2], m[2][2]), atan2(m[1][0], m[1][1]))]
