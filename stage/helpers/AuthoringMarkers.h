#pragma once
// Notes on objects for authoring tools. The game does nothing with them.
#include <string>

#include "engine/scene/Component.h"

class AutoMergeMeshes : public engine::Component {
public:
    bool makeNoLongerReadable = true;
    bool makePrefab = false;
};

class AutoMergeMeshesSettings : public engine::Component {
public:
    std::string destinationPath;
};

class AutoPrefab : public engine::Component {
public:
    bool deleteLights = false;
};

class AutoPrefabSettings : public engine::Component {
public:
    bool exportPrefabs = true;
    std::string destinationPath;
};
