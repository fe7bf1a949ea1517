#!/usr/bin/env python3
"""bake.py FROM TO: turns each FROM/NAME.motion into TO/NAME.xml, whose clips are known as motion/NAME/CLIP.

    clip SoftKick 1.9 like Kick         seconds; "loop" after them; what isn't said is as in an earlier clip,
    clip Quick 1.7 like Kick 0.7=0.5    with what it does at 0.7 moved to 0.5, and what is behind as well
    Hips    0: -0.78 0.925 -1.28; 0.9: -0.8 0.915 -1.28

A motion is drawn as ways: what is where at which time. In between it goes smoothly, and stands still where two values
are the same. Joints are then bent so that feet and hands get there, and written down 30 times a second. Metres and
degrees, seen by the footballer: x to his right, z to his front, y up.

    Hips, HipsTurn                      place, and how it is turned
    Spine, Chest, HeadJoint, LeftArm, LeftForearm, RightArm, RightForearm     turned against what they hang on
    LeftFoot, RightFoot                 place of the ankle (0.08 high when it stands), toes down, toes to the right
    Air; LeftAir, RightAir              1: the feet hang on the hips, and these are their places seen from there
    Reach; Hands                        1: the hands reach for this place, from both sides
"""
import sys
from math import acos, asin, atan2, cos, degrees, radians, sin, sqrt
from pathlib import Path

HIP = [0.098, -0.02, 0]  # of the right leg, from the middle; likewise the others
THIGH, SHIN = 0.43, 0.42
SPINE, CHEST, SHOULDER = [0, 0.08, 0], [0, 0.17, 0], [0.19, 0.16, 0]
UPPER_ARM, FOREARM = 0.29, 0.34  # to the palm
STEP = 1 / 30
LEFT, RIGHT = -1, 1


# --- Vectors and turns (lists of rows)

def add(a, b): return [x + y for x, y in zip(a, b)]
def sub(a, b): return [x - y for x, y in zip(a, b)]
def length(a): return sqrt(sum(x * x for x in a))
def unit(a): return [x / length(a) for x in a]
def cross(a, b): return [a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]]
def mixed(a, b, share): return [x + (y - x) * share for x, y in zip(a, b)]
def times(m, v): return [sum(x * y for x, y in zip(row, v)) for row in m]
def turned(m): return [list(row) for row in zip(*m)]
def after(a, b): return turned([times(a, column) for column in turned(b)])  # b first
def sided(v, side): return [v[0] * side, v[1], v[2]]


def between(a, b, share):
    """A turn on the shortest way from one to the other."""
    way = after(turned(a), b)
    axis = [way[2][1] - way[1][2], way[0][2] - way[2][0], way[1][0] - way[0][1]]
    if share <= 0 or length(axis) < 1e-6: return a
    angle = share * atan2(length(axis), way[0][0] + way[1][1] + way[2][2] - 1)
    x, y, z = unit(axis)
    s, c, d = sin(angle), cos(angle), 1 - cos(angle)
    return after(a, [[c + x * x * d, x * y * d - z * s, x * z * d + y * s],
                     [x * y * d + z * s, c + y * y * d, y * z * d - x * s],
                     [x * z * d - y * s, y * z * d + x * s, c + z * z * d]])


def euler(x, y, z):
    """About z, then x, then y."""
    sx, cx, sy, cy, sz, cz = (f(radians(a)) for a in (x, y, z) for f in (sin, cos))
    about_x = [[1, 0, 0], [0, cx, -sx], [0, sx, cx]]
    about_y = [[cy, 0, sy], [0, 1, 0], [-sy, 0, cy]]
    about_z = [[cz, -sz, 0], [sz, cz, 0], [0, 0, 1]]
    return after(about_y, after(about_x, about_z))


def angles(m):
    return [degrees(a) for a in (asin(max(-1, min(1, -m[1][2]))), atan2(m[0][2], m[2][2]), atan2(m[1][0], m[1][1]))]


# --- Ways

def way(text):
    keys = [part.split(':') for part in text.split(';')]
    return [(float(time), [float(v) for v in values.split()]) for time, values in keys]


def at(keys, time):
    if time <= keys[0][0]: return keys[0][1]
    if time >= keys[-1][0]: return keys[-1][1]
    i = next(i for i in range(len(keys)) if keys[i + 1][0] > time)
    span = keys[i + 1][0] - keys[i][0]
    t = (time - keys[i][0]) / span

    def slope(k, n):  # none at turning points, so that nothing overshoots
        if k == 0 or k == len(keys) - 1: return 0
        before = (keys[k][1][n] - keys[k - 1][1][n]) / (keys[k][0] - keys[k - 1][0])
        behind = (keys[k + 1][1][n] - keys[k][1][n]) / (keys[k + 1][0] - keys[k][0])
        return 0 if before * behind <= 0 else 2 * before * behind / (before + behind)

    return [(2 * t**3 - 3 * t**2 + 1) * a + (t**3 - 2 * t**2 + t) * span * slope(i, n) +
            (3 * t**2 - 2 * t**3) * b + (t**3 - t**2) * span * slope(i + 1, n)
            for n, (a, b) in enumerate(zip(keys[i][1], keys[i + 1][1]))]


def moved(keys, changes):
    """The same at other times, in between at the same pace; pairs of old and new times."""
    def new(time):
        before = [pair for pair in changes if pair[0] <= time]
        behind = [pair for pair in changes if pair[0] > time]
        if before and behind:
            (a, new_a), (b, new_b) = before[-1], behind[0]
            return new_a + (time - a) * (new_b - new_a) / (b - a)
        old, changed = before[-1] if before else behind[0]
        return time + changed - old
    return [(new(time), values) for time, values in keys]


# --- Limbs

def limb(start, end, upper, lower, front, bend):
    """How its two bones are turned so that it ends there; bend 1 puts the joint in front, -1 behind."""
    reach = sub(end, start)
    far = max(min(length(reach), upper + lower - 0.002), abs(upper - lower) + 0.02)
    up = [-x for x in unit(reach)]
    right = unit(cross(up, front))
    whole = turned([right, up, cross(right, up)])
    at_start = degrees(acos((upper**2 + far**2 - lower**2) / (2 * upper * far)))
    at_end = degrees(acos((lower**2 + far**2 - upper**2) / (2 * lower * far)))
    return after(whole, euler(-at_start * bend, 0, 0)), after(whole, euler(at_end * bend, 0, 0))


class Pose:
    """All joints at one time, each turned against what it hangs on."""

    def __init__(self, ways, time):
        self.now = lambda name, missing=(0, 0, 0): at(ways[name], time) if name in ways else list(missing)
        self.joints = {'Hips': euler(*self.now('HipsTurn'))}
        self.hips = self.now('Hips')
        for name in ('Spine', 'Chest', 'HeadJoint'): self.joints[name] = euler(*self.now(name))
        for name, side in (('Left', LEFT), ('Right', RIGHT)):
            self.leg(name, side)
            self.arm(name, side)

    def leg(self, name, side):
        hips = self.joints['Hips']
        foot, air = self.now(name + 'Foot'), self.now('Air', [0])[0]
        place, sole = foot[:3], euler(foot[3], foot[4], 0)
        if air > 0:
            hanging = self.now(name + 'Air')
            place = mixed(place, add(self.hips, times(hips, hanging[:3])), air)
            sole = between(sole, after(hips, euler(hanging[3], hanging[4], 0)), air)
        front = times(after(hips, euler(0, 12 * side, 0)), [0, 0, 1])  # knees point a little outwards
        start = add(self.hips, times(hips, sided(HIP, side)))
        thigh, shin = limb(start, place, THIGH, SHIN, front, 1)
        self.joints[name + 'Leg'] = after(turned(hips), thigh)
        self.joints[name + 'Shin'] = after(turned(thigh), shin)
        self.joints[name + 'Foot'] = after(turned(shin), sole)

    def arm(self, name, side):
        arm, forearm = euler(*self.now(name + 'Arm')), euler(*self.now(name + 'Forearm'))
        reach = self.now('Reach', [0])[0]
        if reach > 0:
            spine = after(self.joints['Hips'], self.joints['Spine'])
            chest = after(spine, self.joints['Chest'])
            start = add(add(self.hips, times(self.joints['Hips'], SPINE)),
                        add(times(spine, CHEST), times(chest, sided(SHOULDER, side))))
            palm = add(self.now('Hands'), times(chest, [0.1 * side, 0, 0]))
            front = times(chest, [-0.9 * side, 0.45, 0.2])  # elbows point outwards, and down a little
            upper, lower = limb(start, palm, UPPER_ARM, FOREARM, front, -1)
            arm = between(arm, after(turned(chest), upper), reach)
            forearm = between(forearm, after(turned(upper), lower), reach)
        self.joints[name + 'Arm'], self.joints[name + 'Forearm'] = arm, forearm


# --- Files

def read(path):
    """Name, seconds, wrap and ways of each clip."""
    clips = {}
    lines = path.read_text().replace('\n ', ' ').splitlines()
    for line in lines:
        words = line.split()
        if not words or words[0].startswith('#'): continue
        if words[0] == 'clip':
            ways = dict(clips[words[words.index('like') + 1]][2]) if 'like' in words else {}
            changes = [tuple(float(time) for time in word.split('=')) for word in words if '=' in word]
            if changes: ways = {name: moved(keys, changes) for name, keys in ways.items()}
            clips[words[1]] = (float(words[2]), 'loop' if 'loop' in words else 'hold', ways)
        else:
            ways[words[0]] = way(line.split(maxsplit=1)[1])
    return clips


def soften(poses):
    """Arms that turn over at once take a few frames for it."""
    for joint in ('LeftArm', 'LeftForearm', 'RightArm', 'RightForearm'):
        for _ in range(3):
            turns = [pose.joints[joint] for pose in poses]
            for pose, before, now, behind in zip(poses[1:], turns, turns[1:], turns[2:]):
                pose.joints[joint] = between(between(before, behind, 0.5), now, 0.5)


def write(name, seconds, wrap, ways):
    moves, turns = [], []
    poses = [Pose(ways, frame * STEP) for frame in range(round(seconds / STEP) + 1)]
    if 'Reach' in ways: soften(poses)
    for frame, pose in enumerate(poses):
        numbers = lambda values, digits: ' '.join(f'{round(n, digits) + 0:g}' for n in values)
        moves.append(f'{frame * STEP:.3f}: {numbers(pose.hips, 3)}')
        turns.append(f'{frame * STEP:.3f}: ' + ' '.join(numbers(angles(turn), 1) for turn in pose.joints.values()))
    line = '\n            '
    return f'''
    <clip name="{name}" length="{seconds:g}" wrap="{wrap}">
        <moves objects="Hips">{line}{line.join(moves)}
        </moves>
        <turns objects="{' '.join(pose.joints)}">{line}{line.join(turns)}
        </turns>
    </clip>'''


def main(source, target):
    Path(target).mkdir(parents=True, exist_ok=True)
    for path in sorted(Path(source).glob('*.motion')):
        clips = ''.join(write(name, *clip) for name, clip in read(path).items())
        (Path(target) / (path.stem + '.xml')).write_text(f'<clips>{clips}\n</clips>\n')


main(*sys.argv[1:])
