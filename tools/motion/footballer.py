#!/usr/bin/env python3
"""Writes content/animations/Striker.xml, how a striker waits, runs up and kicks, Defender.xml, how the wall waits, and
Figure.xml, how footballers stand in the menus.

A motion is drawn as ways: where hips and feet are at which time, and how the rest of the body turns. The legs are then
bent so that the feet get there, and all joints are written down 30 times a second. Metres and degrees, seen by the
striker: x to his right, z towards the goal; the ball lies at 0 0. Run it from the project's root after a change.
"""
from math import acos, asin, atan2, cos, degrees, radians, sin, sqrt

THIGH, SHIN = 0.43, 0.42
HIP = (0.098, -0.02, 0)  # of the right leg, from the middle
STEP = 1 / 30


# --- Vectors and turns (lists of rows)

def add(a, b): return [x + y for x, y in zip(a, b)]
def sub(a, b): return [x - y for x, y in zip(a, b)]
def length(a): return sqrt(sum(x * x for x in a))
def unit(a): return [x / length(a) for x in a]
def cross(a, b): return [a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]]
def times(m, v): return [sum(x * y for x, y in zip(row, v)) for row in m]
def turned(m): return [list(row) for row in zip(*m)]
def after(a, b): return turned([times(a, column) for column in turned(b)])  # b first


def euler(x, y, z):
    """About z, then x, then y."""
    sx, cx, sy, cy, sz, cz = (f(radians(a)) for a in (x, y, z) for f in (sin, cos))
    about_x = [[1, 0, 0], [0, cx, -sx], [0, sx, cx]]
    about_y = [[cy, 0, sy], [0, 1, 0], [-sy, 0, cy]]
    about_z = [[cz, -sz, 0], [sz, cz, 0], [0, 0, 1]]
    return after(about_y, after(about_x, about_z))


def angles(m):
    return [degrees(a) for a in (asin(max(-1, min(1, -m[1][2]))), atan2(m[0][2], m[2][2]), atan2(m[1][0], m[1][1]))]


# --- Ways: "time: values" after each other, smooth, and still where two values are the same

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


# --- Legs

def leg(hips_place, hips_turn, side, foot):
    """The turns of thigh, shin and foot that bring the ankle to its place."""
    hip = add(hips_place, times(hips_turn, [HIP[0] * side, HIP[1], HIP[2]]))
    reach = sub(foot[:3], hip)
    far = min(length(reach), THIGH + SHIN - 0.002)
    up = [-x for x in unit(reach)]
    front = times(after(hips_turn, euler(0, 12 * side, 0)), [0, 0, 1])  # knees point a little outwards
    right = unit(cross(up, front))
    whole = turned([right, up, cross(right, up)])
    at_hip = degrees(acos((THIGH**2 + far**2 - SHIN**2) / (2 * THIGH * far)))
    at_ankle = degrees(acos((SHIN**2 + far**2 - THIGH**2) / (2 * SHIN * far)))
    thigh, shin = after(whole, euler(-at_hip, 0, 0)), after(whole, euler(at_ankle, 0, 0))
    sole = euler(foot[3], foot[4], 0)
    return after(turned(hips_turn), thigh), after(turned(thigh), shin), after(turned(shin), sole)


TURNING = ['Spine', 'Chest', 'HeadJoint', 'LeftArm', 'LeftForearm', 'RightArm', 'RightForearm']
LEGS = ['LeftLeg', 'LeftShin', 'LeftFoot', 'RightLeg', 'RightShin', 'RightFoot']


def clip(name, seconds, wrap, motion):
    ways = {part: way(text) for part, text in motion.items()}
    moves, turns = [], []
    for frame in range(round(seconds / STEP) + 1):
        time = frame * STEP
        place, turn = at(ways['Hips'], time), euler(*at(ways['HipsTurn'], time))
        row = angles(turn)
        for side, part in ((-1, 'LeftFoot'), (1, 'RightFoot')):
            for joint in leg(place, turn, side, at(ways[part], time)): row += angles(joint)
        for part in TURNING: row += at(ways[part], time)
        write = lambda numbers, digits: ' '.join(f'{round(n, digits) + 0:g}' for n in numbers)
        moves.append(f'{time:.3f}: {write(place, 3)}')
        turns.append(f'{time:.3f}: {write(row, 1)}')
    lines = '\n            '
    return f'''
    <clip name="{name}" length="{seconds}" wrap="{wrap}">
        <moves objects="Hips">
            {lines.join(moves)}
        </moves>
        <turns objects="Hips {' '.join(LEGS + TURNING)}">
            {lines.join(turns)}
        </turns>
    </clip>'''


# --- The motions. Feet: place of the ankle (0.08 high when it stands), toes down, toes to the right

IDLE = {
    'Hips': '0: -0.78 0.925 -1.28; 0.9: -0.80 0.915 -1.28; 1.8: -0.78 0.925 -1.28',
    'HipsTurn': '0: 4 28 0; 0.9: 4 26 -1.5; 1.8: 4 28 0',
    'LeftFoot': '0: -0.93 0.08 -1.16 0 12',
    'RightFoot': '0: -0.66 0.08 -1.42 0 42',
    'Spine': '0: 3 0 0; 0.9: 5 0 1; 1.8: 3 0 0',
    'Chest': '0: 2 -8 0; 0.9: 4 -8 1; 1.8: 2 -8 0',
    'HeadJoint': '0: -4 -18 0; 0.9: -7 -16 0; 1.8: -4 -18 0',
    'LeftArm': '0: 6 0 -16; 0.9: 9 0 -18; 1.8: 6 0 -16',
    'LeftForearm': '0: -28 0 0; 0.9: -32 0 0; 1.8: -28 0 0',
    'RightArm': '0: 6 0 16; 0.9: 3 0 18; 1.8: 6 0 16',
    'RightForearm': '0: -28 0 0; 0.9: -24 0 0; 1.8: -28 0 0',
}

# He pushes off, takes a short and a long step, plants the left foot beside the ball and swings through it at 0.7.
SHOT = {
    'Hips': '0: -0.78 0.925 -1.28; 0.1: -0.75 0.87 -1.22; 0.3: -0.58 0.91 -0.84; 0.44: -0.46 0.92 -0.52;'
            '0.58: -0.38 0.85 -0.26; 0.7: -0.33 0.87 -0.1; 0.84: -0.33 0.95 0.04; 1.0: -0.4 0.97 0.12;'
            '1.2: -0.48 0.9 0.2; 1.5: -0.52 0.925 0.24; 1.9: -0.52 0.93 0.24',
    'HipsTurn': '0: 4 28 0; 0.12: 12 26 0; 0.3: 10 30 0; 0.46: 2 46 2; 0.58: -8 50 8; 0.7: -12 14 10; 0.82: -10 -22 6;'
                '1.0: 0 -30 2; 1.3: 8 -14 0; 1.9: 4 -4 0',
    'LeftFoot': '0: -0.93 0.08 -1.16 0 12; 0.2: -0.93 0.08 -1.16 16 12; 0.27: -0.88 0.24 -1.05 50 14;'
                '0.4: -0.62 0.22 -0.5 10 12; 0.52: -0.36 0.1 -0.02 -18 10; 0.58: -0.34 0.08 0.02 0 10;'
                '0.82: -0.34 0.08 0.02 4 6; 0.96: -0.42 0.18 0.02 26 -6; 1.12: -0.6 0.12 0.1 10 -8; 1.2: -0.64 0.08 0.13 0 -8;'
                '1.9: -0.64 0.08 0.13 0 -8',
    'RightFoot': '0: -0.66 0.08 -1.42 0 42; 0.06: -0.66 0.1 -1.4 20 40; 0.16: -0.62 0.2 -1.08 20 34;'
                 '0.26: -0.48 0.08 -0.74 -8 32; 0.36: -0.48 0.08 -0.74 10 32; 0.46: -0.44 0.3 -0.86 62 36;'
                 '0.56: -0.26 0.56 -0.82 92 34; 0.64: -0.05 0.3 -0.44 72 14; 0.7: 0.0 0.16 -0.17 48 0;'
                 '0.75: 0.0 0.22 0.4 30 -8; 0.82: -0.06 0.58 0.84 0 -18; 0.93: -0.22 0.98 0.94 -20 -28;'
                 '1.12: -0.3 0.42 0.74 0 -14; 1.24: -0.36 0.08 0.42 0 4; 1.9: -0.36 0.08 0.42 0 4',
    'Spine': '0: 3 0 0; 0.15: 14 0 0; 0.4: 6 -10 0; 0.56: -12 -16 -2; 0.7: 6 -2 -6; 0.86: 20 14 -4; 1.1: 12 12 0; 1.9: 4 2 0',
    'Chest': '0: 2 -8 0; 0.15: 6 -6 0; 0.4: 2 -16 0; 0.56: -10 -26 0; 0.7: 6 -6 -4; 0.86: 14 20 -2; 1.1: 6 14 0; 1.9: 2 0 0',
    'HeadJoint': '0: -4 -18 0; 0.2: 8 -16 0; 0.56: 30 -12 0; 0.76: 26 -8 0; 1.0: -14 2 0; 1.9: -6 4 0',
    'LeftArm': '0: 6 0 -16; 0.16: 34 0 -18; 0.34: -30 0 -26; 0.5: 20 0 -74; 0.58: 26 0 -92; 0.72: -30 20 -64; 0.88: -54 40 -24;'
               '1.2: -20 10 -22; 1.9: 2 0 -14',
    'LeftForearm': '0: -28 0 0; 0.2: -70 0 0; 0.36: -72 0 0; 0.56: -18 0 0; 0.8: -40 0 0; 1.2: -50 0 0; 1.9: -24 0 0',
    'RightArm': '0: 6 0 16; 0.16: -34 0 18; 0.34: 36 0 22; 0.52: -18 0 38; 0.7: 24 0 42; 0.88: 50 0 40; 1.2: 14 0 24; 1.9: 2 0 14',
    'RightForearm': '0: -28 0 0; 0.2: -72 0 0; 0.36: -60 0 0; 0.6: -50 0 0; 0.88: -22 0 0; 1.9: -24 0 0',
}

# The same run-up, and a pass with the inside of the foot.
WEAK = SHOT | {
    'HipsTurn': '0: 4 28 0; 0.12: 12 26 0; 0.3: 10 30 0; 0.46: 4 40 2; 0.58: -2 40 5; 0.7: -4 18 6; 0.86: 0 2 3; 1.2: 6 4 0; 1.9: 4 2 0',
    'RightFoot': '0: -0.66 0.08 -1.42 0 42; 0.06: -0.66 0.1 -1.4 20 40; 0.16: -0.62 0.2 -1.08 20 34;'
                 '0.26: -0.48 0.08 -0.74 -8 32; 0.38: -0.48 0.08 -0.74 10 32; 0.48: -0.4 0.2 -0.82 46 46;'
                 '0.57: -0.25 0.32 -0.7 48 62; 0.7: -0.04 0.14 -0.17 4 70; 0.78: 0.0 0.24 0.22 -6 62;'
                 '0.9: -0.06 0.44 0.44 -10 44; 1.1: -0.26 0.2 0.44 -4 20; 1.22: -0.36 0.08 0.4 0 12; 1.9: -0.36 0.08 0.4 0 12',
    'Spine': '0: 3 0 0; 0.15: 14 0 0; 0.4: 6 -6 0; 0.56: 0 -10 -2; 0.7: 8 -2 -4; 0.9: 12 6 -2; 1.2: 8 4 0; 1.9: 4 0 0',
    'Chest': '0: 2 -8 0; 0.15: 6 -6 0; 0.4: 2 -12 0; 0.56: -2 -16 0; 0.7: 4 -6 -2; 0.9: 8 6 0; 1.9: 2 0 0',
    'LeftArm': '0: 6 0 -16; 0.16: 34 0 -18; 0.34: -30 0 -26; 0.56: 16 0 -62; 0.74: -10 8 -50; 0.92: -28 16 -26; 1.9: 2 0 -14',
}

# In the wall: hands before him, and his weight goes from one foot to the other.
DEFEND = {
    'Hips': '0: -0.012 0.925 0; 1.3: 0.012 0.918 0; 2.6: -0.012 0.925 0',
    'HipsTurn': '0: 2 0 1; 1.3: 3 0 -1; 2.6: 2 0 1',
    'LeftFoot': '0: -0.13 0.08 -0.01 0 -14',
    'RightFoot': '0: 0.13 0.08 0.01 0 14',
    'Spine': '0: 4 0 -1; 0.7: 6 1 0; 1.3: 4 0 1; 2: 6 -1 0; 2.6: 4 0 -1',
    'Chest': '0: 3 0 0; 0.7: 5 2 0; 1.3: 3 0 0; 2: 5 -2 0; 2.6: 3 0 0',
    'HeadJoint': '0: -5 0 0; 0.5: -8 5 0; 1.1: -7 5 0; 1.6: -6 -4 0; 2.2: -8 -4 0; 2.6: -5 0 0',
    'LeftArm': '0: -8 14 -7; 1.3: -6 14 -8; 2.6: -8 14 -7',
    'LeftForearm': '0: -46 44 0',
    'RightArm': '0: -8 -14 7; 1.3: -6 -14 8; 2.6: -8 -14 7',
    'RightForearm': '0: -50 -46 0',
}

# Up on the ball's way: he is highest 0.3 s after the kick.
JUMP = {
    'Hips': '0: 0 0.925 0; 0.09: 0 0.86 -0.01; 0.19: 0 0.97 0; 0.3: 0 1.07 0; 0.42: 0 0.98 0; 0.52: 0 0.86 0; 0.8: 0 0.925 0',
    'HipsTurn': '0: 2 0 0; 0.09: 10 0 0; 0.3: -2 0 0; 0.52: 10 0 0; 0.8: 2 0 0',
    'LeftFoot': '0: -0.13 0.08 -0.01 0 -14; 0.13: -0.13 0.1 -0.01 20 -14; 0.3: -0.11 0.23 -0.03 48 -10; 0.46: -0.13 0.08 0 10 -14;'
                '0.8: -0.13 0.08 -0.01 0 -14',
    'RightFoot': '0: 0.13 0.08 0.01 0 14; 0.13: 0.13 0.1 0.01 20 14; 0.3: 0.11 0.21 -0.05 52 10; 0.46: 0.13 0.08 0 10 14;'
                 '0.8: 0.13 0.08 0.01 0 14',
    'Spine': '0: 4 0 0; 0.09: 14 0 0; 0.3: -4 0 0; 0.52: 14 0 0; 0.8: 4 0 0',
    'Chest': '0: 3 0 0; 0.09: 8 0 0; 0.3: -2 0 0; 0.52: 8 0 0; 0.8: 3 0 0',
    'HeadJoint': '0: -5 0 0; 0.09: -20 0 0; 0.3: 6 0 0; 0.52: -18 0 0; 0.8: -5 0 0',
    'LeftArm': DEFEND['LeftArm'], 'LeftForearm': DEFEND['LeftForearm'],
    'RightArm': DEFEND['RightArm'], 'RightForearm': DEFEND['RightForearm'],
}

# The ball has hit him: he gives way, holds his belly and shakes it off.
STRUCK = {
    'Hips': '0: 0 0.925 0; 0.1: 0 0.88 -0.1; 0.4: 0 0.87 -0.08; 1.1: 0 0.925 0',
    'HipsTurn': '0: 2 0 0; 0.1: 16 10 0; 0.4: 14 6 0; 1.1: 2 0 0',
    'LeftFoot': DEFEND['LeftFoot'], 'RightFoot': DEFEND['RightFoot'],
    'Spine': '0: 4 0 0; 0.1: 24 8 0; 0.45: 20 4 0; 1.1: 4 0 0',
    'Chest': '0: 3 0 0; 0.1: 18 8 0; 0.45: 14 4 0; 1.1: 3 0 0',
    'HeadJoint': '0: -5 0 0; 0.1: 14 20 0; 0.4: -4 -12 0; 0.6: -6 12 0; 0.8: -14 -6 0; 1.1: -5 0 0',
    'LeftArm': '0: -8 14 -7; 0.12: -26 20 -18; 0.5: -20 16 -10; 1.1: -8 14 -7',
    'LeftForearm': '0: -46 44 0; 0.12: -84 50 0; 0.5: -70 48 0; 1.1: -46 44 0',
    'RightArm': '0: -8 -14 7; 0.12: -26 -20 18; 0.5: -20 -16 10; 1.1: -8 -14 7',
    'RightForearm': '0: -50 -46 0; 0.12: -88 -52 0; 0.5: -74 -50 0; 1.1: -50 -46 0',
}

# For the menus: proud, hands on his hips, and looks around.
STAND = {
    'Hips': '0: -0.02 0.93 0; 1.5: -0.015 0.922 0; 3: -0.02 0.93 0',
    'HipsTurn': '0: 0 0 2; 1.5: 1 0 2; 3: 0 0 2',
    'LeftFoot': '0: -0.15 0.08 0 0 -16',
    'RightFoot': '0: 0.15 0.08 0.04 0 20',
    'Spine': '0: 0 0 -2; 1.5: 2 0 -2; 3: 0 0 -2',
    'Chest': '0: -5 0 0; 1.5: -2 0 0; 3: -5 0 0',
    'HeadJoint': '0: 3 0 0; 0.8: 1 8 2; 1.5: 1 8 2; 2.2: 3 -6 -1; 3: 3 0 0',
    'LeftArm': '0: 22 0 -42; 1.5: 21 0 -45; 3: 22 0 -42',
    'LeftForearm': '0: -78 62 0',
    'RightArm': '0: 22 0 42; 1.5: 21 0 45; 3: 22 0 42',
    'RightForearm': '0: -78 -62 0',
}

# He has won: arms up, and up he goes.
CHEER = {
    'Hips': '0: 0 0.93 0; 0.18: 0 0.82 -0.02; 0.34: 0 1.04 0; 0.46: 0 1.1 0; 0.6: 0 1 0; 0.74: 0 0.84 -0.02; 1: 0 0.92 0; 1.4: 0 0.93 0',
    'HipsTurn': '0: 0 0 0; 0.18: 12 0 0; 0.46: -4 0 0; 0.74: 10 0 0; 1.4: 0 0 0',
    'LeftFoot': '0: -0.16 0.08 0 0 -14; 0.24: -0.16 0.08 0 8 -14; 0.46: -0.18 0.24 -0.14 46 -14; 0.66: -0.16 0.08 0 6 -14; 1.4: -0.16 0.08 0 0 -14',
    'RightFoot': '0: 0.16 0.08 0 0 14; 0.24: 0.16 0.08 0 8 14; 0.46: 0.18 0.28 -0.2 56 14; 0.66: 0.16 0.08 0 6 14; 1.4: 0.16 0.08 0 0 14',
    'Spine': '0: 0 0 0; 0.18: 14 0 0; 0.46: -8 0 0; 0.74: 8 0 0; 1.4: 0 0 0',
    'Chest': '0: -4 0 0; 0.18: 8 0 0; 0.46: -10 0 0; 0.74: 2 0 0; 1.4: -4 0 0',
    'HeadJoint': '0: -6 0 0; 0.18: -10 0 0; 0.46: -12 0 0; 0.74: -4 0 0; 1.4: -6 0 0',
    'LeftArm': '0: -150 0 -22; 0.18: -110 0 -30; 0.46: -168 0 -24; 0.74: -140 0 -26; 1.4: -150 0 -22',
    'LeftForearm': '0: -24 0 0; 0.18: -70 0 0; 0.46: -10 0 0; 0.74: -40 0 0; 1.4: -24 0 0',
    'RightArm': '0: -150 0 22; 0.18: -110 0 30; 0.46: -168 0 24; 0.74: -140 0 26; 1.4: -150 0 22',
    'RightForearm': '0: -24 0 0; 0.18: -70 0 0; 0.46: -10 0 0; 0.74: -40 0 0; 1.4: -24 0 0',
}

STRIKER = '''<!-- How strikers wait and kick. The foot meets the ball 0.7 s after the start. Those on the ball's other side, who kick with
     the left foot, are the same in the mirror. The clips are written by tools/motion/footballer.py. -->'''
DEFENDER = '''<!-- The players of the wall: they wait, jump at the ball, and bear it when it hits. Written by
     tools/motion/footballer.py. -->'''

FIGURE = '''<!-- Footballers behind the pages of the menus. Written by tools/motion/footballer.py. -->'''


def save(name, note, states, clips):
    with open(f'content/animations/{name}.xml', 'w') as file:
        file.write(note + '\n<machine>' + ''.join('\n    ' + state for state in states) + '\n' + ''.join(clips) +
                   '\n</machine>\n')


def main():
    states = []
    for state, name in [('Idle', 'Wait'), ('Shot', 'Kick'), ('Shot_Weak', 'SoftKick')]:
        states += [f'<state name="{state}" clip="{name}"/>', f'<state name="{state}_Reversed" clip="{name}" mirrored="true"/>']
    save('Striker', STRIKER, states,
          [clip('Wait', 1.8, 'loop', IDLE), clip('Kick', 1.9, 'hold', SHOT), clip('SoftKick', 1.9, 'hold', WEAK)])
    save('Defender', DEFENDER, ['<state name="Idle" clip="Defend"/>'] +
          [f'<state name="{name}" clip="{name}"><go to="Idle" after="1" fade="0.2"/></state>' for name in ('Jump', 'Struck')],
          [clip('Defend', 2.6, 'loop', DEFEND), clip('Jump', 0.8, 'hold', JUMP), clip('Struck', 1.1, 'hold', STRUCK)])
    save('Figure', FIGURE, ['<state name="Stand" clip="Stand"/>', '<state name="Cheer" clip="Cheer"/>'],
         [clip('Stand', 3, 'loop', STAND), clip('Cheer', 1.4, 'loop', CHEER)])


main()
