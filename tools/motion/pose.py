"""Computes the skeleton's joints so that hips, feet and hands are where a clip's ways put them."""
from math import acos, asin, atan2, cos, degrees, radians, sin, sqrt
from pathlib import Path
from xml.etree import ElementTree

from geometry import add, after, angles, between, euler, length, mixed, ramp, sub, swing, times, turned
from ways import at

SKELETON = Path(__file__).resolve().parents[2] / 'content/templates/match/Skeleton.xml'
PARENT, OFFSET = {}, {}  # by joint, parents first
for parent in ElementTree.parse(SKELETON).iter('object'):
    for child in parent.findall('object'):
        if any(inner.tag != 'object' for inner in child): continue  # a component moves it, not the clips
        PARENT[child.get('name')] = parent.get('name')
        OFFSET[child.get('name')] = [float(n) for n in child.get('position').split()]

THIGH, SHIN = -OFFSET['RightShin'][1], -OFFSET['RightFoot'][1]
ANKLE = OFFSET['Hips'][1] + OFFSET['RightLeg'][1] - THIGH - SHIN  # height above the ground
BALL, HEEL = OFFSET['RightToes'], [0, -ANKLE, -0.05]  # points over which a foot rolls, relative to the ankle
UPPER_ARM = -OFFSET['RightForearm'][1]
FOREARM = -OFFSET['RightHand'][1] - 0.8 * OFFSET['RightFingers'][1]  # to the palm
FIST = 130  # degrees; the most that fingers curl
LEFT, RIGHT = -1, 1
DOWN, UP = [0, -1, 0], [0, 1, 0]
JOINT = 0.055  # height of a knee or an elbow that is on the ground


def limb(whole, far, upper, lower, bend, up, height):
    """Rotations of a limb's two bones, so that it ends at the distance `far` in the direction `whole`. With bend 1 the
    knee or elbow is in front, with -1 behind. It starts at `height`, and twists to keep that joint above the ground."""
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
    """Ankle and sole of a foot whose toes point down by `down` degrees. In the air, the foot turns about the ankle."""
    place, (_, right, tilt, spin) = foot[:3], foot[3:]
    spun, sole = euler(0, right + spin, 0), euler(down, right + spin, tilt)
    pivot = BALL if down > 0 else HEEL
    shift = add(sub(times(euler(0, right, 0), BALL), times(spun, BALL)), sub(times(spun, pivot), times(sole, pivot)))
    return mixed(add(place, shift), place, ramp(place[1], ANKLE, ANKLE + 0.25)), sole


def standing(foot, hip):
    """The same, but lifts the heel if the leg is too short."""
    def far(down): return length(sub(rolled(foot, down)[0], hip))
    down, longest = foot[3], THIGH + SHIN - 0.006
    grounded = 1 - ramp(foot[1], ANKLE, ANKLE + 0.12)
    while grounded and 0 <= down < 60 and longest < far(down) > far(down + 0.5): down += 0.5
    return rolled(foot, foot[3] + (down - foot[3]) * grounded)


class Pose:
    """All joints at one time: `joints` are rotations relative to the parent, `turns` and `places` to the figure."""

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
        """Sets a joint's rotation relative to its parent."""
        self.joints[joint], self.turns[joint] = turn, after(self.turns[PARENT[joint]], turn)
        self.places[joint] = self.on(PARENT[joint], OFFSET[joint])

    def aim(self, joint, turn):
        """Sets a joint's rotation relative to the figure."""
        self.bend(joint, after(turned(self.turns[PARENT[joint]]), turn))

    def leg(self, name, side):
        hips, hip = self.turns['Hips'], self.on('Hips', OFFSET[name + 'Leg'])
        ankle, sole = standing(self.now(name + 'Foot', 7), hip)
        air = self.number(name + 'Hangs')
        if air > 0:
            hanging = self.now(name + 'Air', 6)
            ankle = mixed(ankle, self.on('Hips', hanging), air)
            sole = between(sole, after(hips, euler(*hanging[3:6])), air)
        reach = times(turned(hips), sub(ankle, hip))
        whole = after(hips, swing(DOWN, reach))
        across = times(turned(whole), times(sole, [1, 0, 0]))  # the knee points where the toes do
        twist = -45 * across[2] + side * (3 + self.number(name + 'Knee'))
        far, slack = length(reach), 0.03 * ramp(ankle[1], 0.2, 0.35)  # a knee in the air straightens smoothly
        over = far - (THIGH + SHIN - slack)
        if slack > 0 and over > 0: far -= over * over / (over + slack)
        thigh, shin = limb(after(whole, euler(0, twist, 0)), far, THIGH, SHIN, 1, UP, hip[1])
        self.aim(name + 'Leg', thigh)
        self.aim(name + 'Shin', shin)
        self.aim(name + 'Foot', sole)
        # The ground bends the toes.
        down, room = angles(sole)[0], self.on(name + 'Foot', BALL)[1] - (ANKLE + BALL[1])
        free = degrees(asin(max(0, min(1, room / 0.09))))
        self.bend(name + 'Toes', euler(-max(0, min(65, down - free)), 0, 0))

    def arm(self, name, side):
        arm, forearm = euler(*self.now(name + 'Arm')), euler(*self.now(name + 'Forearm'))
        hand = euler(*self.now(name + 'Hand'))
        self.shoulder(name, side, arm)
        reach = self.number(name + 'Reach')
        if reach > 0:
            palm, facing = self.target(name)
            for _ in range(2):  # the shoulder follows the arm, which moves the arm's start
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
        curl = min(self.number(name + 'Fingers', 25), FIST) / FIST
        self.bend(name + 'Fingers', euler(0, 0, -side * 88 * curl))
        self.bend(name + 'Fingertips', euler(0, 0, -side * 112 * curl))
        self.bend(name + 'Thumb', euler(8 * curl, -side * 72 * curl, 0))

    def target(self, name):
        """Where the palm should be, and the direction that it should face."""
        palm, carried = self.now(name + 'Palm', 6), self.number(name + 'Carried')
        return (mixed(palm[:3], self.on('Hips', palm), carried),
                mixed(palm[3:], times(self.turns['Hips'], palm[3:]), carried))

    def shoulder(self, name, side, arm):
        _, up, forward = times(arm, DOWN)
        self.bend(name + 'Shoulder', euler(0, -side * 10 * forward, side * 26 * ramp(up, -0.7, 1.1)))

    def reaching(self, name, side, palm):
        """Upper arm and forearm relative to the chest. With the arm forwards, the elbow points down and outwards."""
        start, inwards = self.on(name + 'Shoulder', OFFSET[name + 'Arm']), turned(self.turns['Chest'])
        reach = times(inwards, sub(palm, start))
        ahead = euler(-90, 15 * side, 0)
        whole = after(swing(times(ahead, DOWN), reach), ahead)
        whole = after(whole, euler(0, -side * (45 + self.number(name + 'Elbow')), 0))
        return limb(whole, length(reach), UPPER_ARM, FOREARM, -1, times(inwards, UP), start[1])
