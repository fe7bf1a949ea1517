#include "stage/animation/FlagsDatabaseSO.h"

#include "engine/scene/Type.h"

DESCRIBE_RECORD(FlagsDatabaseSO::FlagDataColors) {
    FIELDS(left, center, right);
}

DESCRIBE_RECORD(FlagsDatabaseSO::FlagData) {
    FIELDS(id, colors);
}

DESCRIBE(FlagsDatabaseSO) {
    FIELDS(nations, fallback);
}
