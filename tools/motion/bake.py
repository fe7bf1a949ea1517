#!/usr/bin/env python3
"""bake.py FROM TO: turns each FROM/NAME.motion into TO/NAME.xml, whose clips are known as motion/NAME/CLIP.

    clip SoftKick 1.9 like Kick         seconds; "loop" after them; what isn't said is as in an earlier clip,
    clip Quick 1.7 like Kick 0.7=0.5    with what it does at 0.7 moved to 0.5, and what is behind as well
    part Rise 1.1                       only for other clips to use
    clip Nod 1 only HeadJoint           moves these joints and what hangs on them, for a layer over other clips
    Hips    0: -0.78 0.925 -1.28; 0.9: -0.8 0.915 -1.28
    Spine   ...; 0.5: 10 0 0; ...       before and behind these times it is as in the earlier clip
    flies 0.3 0.9                       between these times the hips rise and fall like a stone
    then Rise 1.5 at 2.4 0 0            from this time on all is as in an earlier clip, moved by so much

A motion is drawn as ways: what is where at which time. In between it goes smoothly, and stands still where two values
are the same; numbers that are left out at the end are 0. The joints of templates/match/Skeleton.xml are then bent so
that feet and hands get there, and written down up to 60 times a second. Metres and degrees, seen by the footballer: x
to his right, z to his front, y up. What is said of Left here has its twin with Right;
Both says it of the right side, and of the left in the mirror.

    Hips, HipsTurn            place, and how it is turned
    Spine, Chest, HeadJoint   turned against what they hang on
    LeftFoot                  place of the ankle (0.08 high when it stands), toes down, toes to the right, tilted, spun.
                              On the ground the place is that of the flat foot: from there it rolls over its ball or its
                              heel and spins on its ball, without sliding. The heel lifts when the leg is too short.
    LeftKnee                  points outwards by so much more than it would by itself
    Air; LeftAir              1: the feet hang on the hips, and this is the foot seen from there
    LeftHangs                 the same as Air, for one foot
    LeftArm                   turned against the chest; the shoulder lifts by itself
    LeftForearm, LeftHand     turned against what they hang on; at rest the palm faces the body
    LeftFingers               curled: 0 flat, 25 when nothing is said, 130 a fist
    LeftReach; LeftPalm       1: the palm goes to this place; three more numbers are the direction that it faces
    LeftCarried               1: that place and direction are seen from the hips, and move with them
    Reach; Hands              1: both hands reach for this place, from both sides
    LeftElbow                 of an arm that reaches: points outwards by so much more than it would by itself

Other tools import this one: Pose(read(path)[CLIP].ways, seconds).places['LeftHand'] is where that joint is.
"""
import sys
from collections import namedtuple
from math import acos, asin, atan2, cos, degrees, radians, sin, sqrt
from pathlib import Path
from xml.etree import ElementTree

SKELETON = Path(__file__).resolve().parents[2] / 'content/templates/match/Skeleton.xml'
PARENT, OFFSET = {}, {}  # of each joint, parents first
for parent in ElementTree.parse(SKELETON).iter('object'):
    for child in parent.findall('object'):
        PARENT[child.get('name')] = parent.get('name')
        OFFSET[child.get('name')] = [float(n) for n in child.get('position').split()]

THIGH, SHIN = -OFFSET['RightShin'][1], -OFFSET['RightFoot'][1]
ANKLE = OFFSET['Hips'][1] + OFFSET['RightLeg'][1] - THIGH - SHIN  # above the ground
BALL, HEEL = OFFSET['RightToes'], [0, -ANKLE, -0.05]  # what a foot rolls over, from the ankle
UPPER_ARM = -OFFSET['RightForearm'][1]
FOREARM = -OFFSET['RightHand'][1] - 0.8 * OFFSET['RightFingers'][1]  # to the palm
STEP = 1 / 60
GRAVITY = 9.81
LEFT, RIGHT = -1, 1


# --- Vectors and turns (lists of rows)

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
    """First b, then a."""
    (b0, b1, b2), (b3, b4, b5), (b6, b7, b8) = b
    return [(x * b0 + y * b3 + z * b6, x * b1 + y * b4 + z * b7, x * b2 + y * b5 + z * b8) for x, y, z in a]


def ramp(value, start, end):
    """0 at the start, and smoothly to 1 at the end."""
    t = max(0, min(1, (value - start) / (end - start)))
    return t * t * (3 - 2 * t)


def about(axis, angle):
    """The angle is in radians."""
    if length(axis) < 1e-6: return euler(0, 0, 0)
    x, y, z = unit(axis)
    s, c, d = sin(angle), cos(angle), 1 - cos(angle)
    return [[c + x * x * d, x * y * d - z * s, x * z * d + y * s],
            [x * y * d + z * s, c + y * y * d, y * z * d - x * s],
            [x * z * d - y * s, y * z * d + x * s, c + z * z * d]]


def swing(a, b):
    """The shortest turn from one direction to the other."""
    return about(cross(a, b), atan2(length(cross(a, b)), dot(a, b)))


def between(a, b, share):
    """A turn on the shortest way from one to the other."""
    if share <= 0 or share >= 1: return a if share <= 0 else b
    way = after(turned(a), b)
    axis = [way[2][1] - way[1][2], way[0][2] - way[2][0], way[1][0] - way[0][1]]
    return after(a, about(axis, share * atan2(length(axis), way[0][0] + way[1][1] + way[2][2] - 1)))


def euler(x, y, z):
    """About z, then x, then y."""
    x, y, z = radians(x), radians(y), radians(z)
    sx, cx, sy, cy, sz, cz = sin(x), cos(x), sin(y), cos(y), sin(z), cos(z)
    return [(cy * cz + sy * sx * sz, sy * sx * cz - cy * sz, sy * cx),
            (cx * sz, cx * cz, -sx),
            (cy * sx * sz - sy * cz, sy * sz + cy * sx * cz, cy * cx)]


def angles(m):
    return [degrees(a) for a in (asin(max(-1, min(1, -m[1][2]))), atan2(m[0][2], m[2][2]), atan2(m[1][0], m[1][1]))]


# --- Ways

def padded(keys):
    width = max(len(values) for _, values in keys)
    return [(time, values + [0] * (width - len(values))) for time, values in keys]


def way(text, earlier):
    parts = [part.strip() for part in text.split(';')]
    keys = [part.split(':') for part in parts if part != '...']
    keys = [(float(time), [float(v) for v in values.split()]) for time, values in keys]
    if parts[0] == '...': keys = [key for key in earlier if key[0] < keys[0][0] - 0.001] + keys
    if parts[-1] == '...': keys += [key for key in earlier if key[0] > keys[-1][0] + 0.001]
    return padded(keys)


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


def looped(keys, seconds):
    """A way that ends where it begins goes through there without a halt."""
    if len(keys) < 3 or keys[0] != (0, keys[-1][1]) or keys[-1][0] != seconds: return keys
    return [(keys[-2][0] - seconds, keys[-2][1])] + keys + [(keys[1][0] + seconds, keys[1][1])]


def mirrored(part, keys):
    """The way of a part of the right side, for the left."""
    flipped = {'Foot': (0, 4, 5, 6), 'Air': (0, 4, 5), 'Palm': (0, 3)}.get(part, (1, 2))
    return [(time, [-n if i in flipped else n for i, n in enumerate(values)]) for time, values in keys]


def flown(keys, start, end):
    """The way of the hips, with the heights of a free flight between two times."""
    first, last, steps = at(keys, start)[1], at(keys, end)[1], round((end - start) / STEP)
    flight = []
    for step in range(steps + 1):
        time = start + (end - start) * step / steps
        x, _, z = at(keys, time)
        flight.append((time, [x, first + (last - first) * step / steps + GRAVITY / 2 * (time - start) * (end - time), z]))
    return [key for key in keys if key[0] < start] + flight + [key for key in keys if key[0] > end]


def continued(ways, others, start, shift):
    """These ways, and from the start on the others, whose places are shifted."""
    ways = dict(ways)
    for name, keys in others.items():
        if name.endswith(('Hips', 'Foot', 'Palm')): keys = [(time, add(values, shift) + values[3:]) for time, values in keys]
        keys = [(start + time, values) for time, values in keys]
        ways[name] = padded([key for key in ways.get(name, []) if key[0] < keys[0][0] - STEP] + keys)
    return ways


# --- Limbs

DOWN, UP = [0, -1, 0], [0, 1, 0]
JOINT = 0.055  # a knee or an elbow that lies on the ground is so high


def limb(whole, far, upper, lower, bend, up, height):
    """How its two bones are turned so that it ends so far along `whole`; bend 1 puts the joint in front, -1 behind.
    It starts at a height above the ground, and twists to keep the joint out of it."""
    far = max(min(far, upper + lower - 0.001), abs(upper - lower) + 0.02)
    at_start = degrees(acos((upper**2 + far**2 - lower**2) / (2 * upper * far)))
    at_end = degrees(acos((lower**2 + far**2 - upper**2) / (2 * lower * far)))
    x, y, z = times(turned(whole), up)
    middle, radius = height - upper * cos(radians(at_start)) * y, upper * sin(radians(at_start)) * sqrt(x * x + z * z)
    if radius > 0 and middle + radius * bend * z / sqrt(x * x + z * z) < JOINT:
        top, free = atan2(bend * x, bend * z), acos(max(-1, min(1, (JOINT - middle) / radius)))
        whole = after(whole, euler(0, degrees(top - free if top > 0 else top + free), 0))
    return after(whole, euler(-at_start * bend, 0, 0)), after(whole, euler(at_end * bend, 0, 0))


def rolled(foot, down):
    """Ankle and sole of a foot with its toes down by so much. In the air it turns about the ankle."""
    place, (_, right, tilt, spin) = foot[:3], foot[3:]
    spun, sole = euler(0, right + spin, 0), euler(down, right + spin, tilt)
    pivot = BALL if down > 0 else HEEL
    shift = add(sub(times(euler(0, right, 0), BALL), times(spun, BALL)), sub(times(spun, pivot), times(sole, pivot)))
    return mixed(add(place, shift), place, ramp(place[1], ANKLE, ANKLE + 0.25)), sole


def standing(foot, hip):
    """The same, with the heel lifted as far as the leg needs it."""
    def far(down): return length(sub(rolled(foot, down)[0], hip))
    down, longest = foot[3], THIGH + SHIN - 0.006
    grounded = 1 - ramp(foot[1], ANKLE, ANKLE + 0.12)
    while grounded and 0 <= down < 60 and longest < far(down) > far(down + 0.5): down += 0.5
    return rolled(foot, foot[3] + (down - foot[3]) * grounded)


class Pose:
    """All joints at one time: `joints` turned against what they hang on, `turns` and `places` seen from outside."""

    def __init__(self, ways, time):
        self.ways, self.time = ways, time
        self.joints, self.turns, self.places = {}, {}, {'Hips': self.now('Hips')}
        self.joints['Hips'] = self.turns['Hips'] = euler(*self.now('HipsTurn'))
        for name in ('Spine', 'Chest', 'HeadJoint'): self.bend(name, euler(*self.now(name)))
        for name, side in (('Left', LEFT), ('Right', RIGHT)):
            self.leg(name, side)
            self.arm(name, side)

    def now(self, name, width=3):
        values = at(self.ways[name], self.time) if name in self.ways else []
        return values + [0] * (width - len(values))

    def number(self, name, missing=0):
        return self.now(name, 1)[0] if name in self.ways else missing

    def on(self, joint, offset):
        return add(self.places[joint], times(self.turns[joint], offset))

    def bend(self, joint, turn):
        """Against what it hangs on."""
        self.joints[joint], self.turns[joint] = turn, after(self.turns[PARENT[joint]], turn)
        self.places[joint] = self.on(PARENT[joint], OFFSET[joint])

    def aim(self, joint, turn):
        """Seen from outside."""
        self.bend(joint, after(turned(self.turns[PARENT[joint]]), turn))

    def leg(self, name, side):
        hips, hip = self.turns['Hips'], self.on('Hips', OFFSET[name + 'Leg'])
        ankle, sole = standing(self.now(name + 'Foot', 7), hip)
        air = self.number(name + 'Hangs', self.number('Air'))
        if air > 0:
            hanging = self.now(name + 'Air', 6)
            ankle = mixed(ankle, self.on('Hips', hanging), air)
            sole = between(sole, after(hips, euler(*hanging[3:6])), air)
        reach = times(turned(hips), sub(ankle, hip))
        whole = after(hips, swing(DOWN, reach))
        across = times(turned(whole), times(sole, [1, 0, 0]))  # the knee goes with the toes
        twist = -45 * across[2] + side * (3 + self.number(name + 'Knee'))
        far, slack = length(reach), 0.03 * ramp(ankle[1], 0.2, 0.35)  # a swinging knee straightens softly
        over = far - (THIGH + SHIN - slack)
        if slack > 0 and over > 0: far -= over * over / (over + slack)
        thigh, shin = limb(after(whole, euler(0, twist, 0)), far, THIGH, SHIN, 1, UP, hip[1])
        self.aim(name + 'Leg', thigh)
        self.aim(name + 'Shin', shin)
        self.aim(name + 'Foot', sole)
        # Toes give way to the ground.
        down, room = angles(sole)[0], self.on(name + 'Foot', BALL)[1] - (ANKLE + BALL[1])
        free = degrees(asin(max(0, min(1, room / 0.09))))
        self.bend(name + 'Toes', euler(-max(0, min(65, down - free)), 0, 0))

    def arm(self, name, side):
        arm, forearm = euler(*self.now(name + 'Arm')), euler(*self.now(name + 'Forearm'))
        hand = euler(*self.now(name + 'Hand'))
        self.shoulder(name, side, arm)
        for reach, palm, facing in self.targets(name, side):
            for _ in range(2):  # the shoulder follows the arm, which then starts elsewhere
                upper, lower = self.reaching(name, side, palm)
                self.shoulder(name, side, between(arm, upper, reach))
            upper, lower = self.reaching(name, side, palm)
            x, _, z = times(turned(after(self.turns['Chest'], lower)), facing)
            twist = euler(0, reach * min(1, length(facing)) * degrees(atan2(side * z, -side * x)) / 2, 0)
            arm = between(arm, upper, reach)
            forearm = after(between(forearm, after(turned(upper), lower), reach), twist)
            hand = after(twist, hand)
        self.aim(name + 'Arm', after(self.turns['Chest'], arm))
        self.bend(name + 'Forearm', forearm)
        self.bend(name + 'Hand', hand)
        self.bend(name + 'Fingers', euler(0, 0, -side * self.number(name + 'Fingers', 25)))

    def targets(self, name, side):
        """How much the hand reaches, for which place, and where it faces there."""
        if self.number('Reach') > 0:
            yield self.number('Reach'), add(self.now('Hands'), times(self.turns['Chest'], [0.1 * side, 0, 0])), [0, 0, 0]
        if self.number(name + 'Reach') > 0:
            palm, carried = self.now(name + 'Palm', 6), self.number(name + 'Carried')
            yield (self.number(name + 'Reach'), mixed(palm[:3], self.on('Hips', palm), carried),
                   mixed(palm[3:], times(self.turns['Hips'], palm[3:]), carried))

    def shoulder(self, name, side, arm):
        _, up, forward = times(arm, DOWN)
        self.bend(name + 'Shoulder', euler(0, -side * 10 * forward, side * 26 * ramp(up, -0.7, 1.1)))

    def reaching(self, name, side, palm):
        """Upper arm and forearm against the chest. Held ahead, the elbow points down and outwards."""
        start, inwards = self.on(name + 'Shoulder', OFFSET[name + 'Arm']), turned(self.turns['Chest'])
        reach = times(inwards, sub(palm, start))
        ahead = euler(-90, 15 * side, 0)
        whole = after(swing(times(ahead, DOWN), reach), ahead)
        whole = after(whole, euler(0, -side * (45 + self.number(name + 'Elbow')), 0))
        return limb(whole, length(reach), UPPER_ARM, FOREARM, -1, times(inwards, UP), start[1])


# --- Files

Clip = namedtuple('Clip', 'seconds wrap ways only')  # a part has no wrap


def read(path):
    """Its clips by their names."""
    clips = {}
    lines = path.read_text().replace('\n ', ' ').splitlines()
    for line in lines:
        words = line.split()
        if not words or words[0].startswith('#'): continue
        if words[0] in ('clip', 'part'):
            ways = dict(clips[words[words.index('like') + 1]].ways) if 'like' in words else {}
            changes = [tuple(float(time) for time in word.split('=')) for word in words if '=' in word]
            if changes: ways = {name: moved(keys, changes) for name, keys in ways.items()}
            wrap = None if words[0] == 'part' else 'loop' if 'loop' in words else 'hold'
            only = words[words.index('only') + 1:] if 'only' in words else ['Hips']
            clips[words[1]] = Clip(float(words[2]), wrap, ways, only)
        elif words[0] == 'flies':
            ways['Hips'] = flown(ways['Hips'], float(words[1]), float(words[2]))
        elif words[0] == 'then':
            ways.update(continued(ways, clips[words[1]].ways, float(words[2]), [float(n) for n in words[4:]] or [0, 0, 0]))
        elif words[0].startswith('Both'):
            part = words[0].removeprefix('Both')
            keys = way(line.split(maxsplit=1)[1], ways.get('Right' + part))
            ways['Right' + part], ways['Left' + part] = keys, mirrored(part, keys)
        else:
            ways[words[0]] = way(line.split(maxsplit=1)[1], ways.get(words[0]))
    return clips


def needed(rows, slack):
    """The rows of time and numbers without those that lie on the straight way between their neighbours."""
    def straight(first, last):
        (start, a), (end, b) = rows[first], rows[last]
        return all(abs(x + (y - x) * (time - start) / (end - start) - value) <= slack
                   for time, values in rows[first + 1:last] for x, y, value in zip(a, b, values))
    kept = [0]
    for row in range(2, len(rows)):
        if row - kept[-1] > 12 or not straight(kept[-1], row): kept.append(row - 1)
    return [rows[row] for row in kept + [len(rows) - 1]]


def rows(element, joints, poses, numbers, slack, digits):
    lines = ''.join(f'\n            {time:.4f}: ' + ' '.join(f'{round(n, digits) + 0:g}' for n in values)
                    for time, values in needed([(pose.time, numbers(pose)) for pose in poses], slack))
    return f'\n        <{element} objects="{" ".join(joints)}">{lines}\n        </{element}>'


def write(name, seconds, wrap, ways, only):
    frames = round(seconds / STEP)
    if wrap == 'loop': ways = {name: looped(keys, seconds) for name, keys in ways.items()}
    poses = [Pose(ways, seconds * frame / frames) for frame in range(frames + 1)]
    joints = []
    for joint, parent in PARENT.items():
        if joint in only or parent in joints: joints.append(joint)
    moves = rows('moves', ['Hips'], poses, lambda pose: pose.places['Hips'], 0.0005, 4) if 'Hips' in joints else ''
    turns = rows('turns', joints, poses, lambda pose: [a for j in joints for a in angles(pose.joints[j])], 0.3, 1)
    return f'\n    <clip name="{name}" length="{seconds:g}" wrap="{wrap}">{moves}{turns}\n    </clip>'


def main(source, target):
    Path(target).mkdir(parents=True, exist_ok=True)
    for path in sorted(Path(source).glob('*.motion')):
        clips = ''.join(write(name, *clip) for name, clip in read(path).items() if clip.wrap)
        (Path(target) / (path.stem + '.xml')).write_text(f'<clips>{clips}\n</clips>\n')


if __name__ == '__main__': main(*sys.argv[1:])
