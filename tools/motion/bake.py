#!/usr/bin/env python3
"""bake.py FROM TO: turns each FROM/NAME.motion into TO/NAME.xml, whose clips are known as motion/NAME/CLIP.

content/motion/README.md describes .motion files. A clip has up to 60 keys a second for each joint.
"""
import sys
from pathlib import Path

from geometry import angles
from pose import PARENT, Pose
from ways import STEP, looped, read


def needed(rows, slack):
    """Drops rows (a time and its numbers) that linear interpolation between their neighbours gives as well."""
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
