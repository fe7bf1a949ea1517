#include "tracks/endless/NeverendingBlockObject.h"

#include "engine/scene/Type.h"

DESCRIBE(Vosk::Neverending::NeverendingBlockObject) {
    FIELDS(blockLayer, wantedFlags, invalidFlags);
}

DESCRIBE(Vosk::Neverending2::NeverendingBlockObject2, Vosk::Neverending::NeverendingBlockObject) {}
