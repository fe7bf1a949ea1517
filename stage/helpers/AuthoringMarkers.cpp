#include "stage/helpers/AuthoringMarkers.h"

#include "engine/scene/Type.h"

DESCRIBE(AutoMergeMeshes) {
    FIELDS(makeNoLongerReadable, makePrefab);
}

DESCRIBE(AutoMergeMeshesSettings) {
    FIELDS(destinationPath);
}

DESCRIBE(AutoPrefab) {
    FIELDS(deleteLights);
}

DESCRIBE(AutoPrefabSettings) {
    FIELDS(exportPrefabs, destinationPath);
}
