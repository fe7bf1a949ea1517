#pragma once
#include "tools/sounds/Wave.h"

namespace sounds {

// How loud the loudest 0.2 seconds seem, in dB relative to full scale. Very low pitches count less, high ones more.
double Loudness(const Wave& wave);

// Sets a sound's loudness to the one that all sounds share, plus `level` dB, and limits its peaks.
void SetLoudness(Wave& wave, double level, bool loops);

}  // namespace sounds
