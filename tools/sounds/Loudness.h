#pragma once
#include "tools/sounds/Wave.h"

namespace sounds {

// How loud the loudest fifth of a second seems, in dB below a full wave; the ear's dull and bright ends count less.
double Loudness(const Wave& wave);

// Brings a sound to the loudness that all sounds share, plus `level` dB, and keeps its peaks below the top.
void SetLoudness(Wave& wave, double level, bool loops);

}  // namespace sounds
