#pragma once
// The addresses, names and modes that a build uses.
#include <memory>

#include "config/BuildConfigurationData.h"
#include "engine/scene/PerRun.h"

class BuildConfigurationHandling {
public:
    using Entry = std::shared_ptr<BuildConfigurationData>;

    static inline engine::PerRun<BuildConfigurationPredefinedSet> thisPlatformPredefinedSet;

    // nullptr before the first SetupConfigs().
    static inline engine::PerRun<Entry> ServerData;           // addresses of game servers; nullptr if there are none
    static inline engine::PerRun<Entry> ConfigurationData;    // where newer configurations and server notices are
    static inline engine::PerRun<Entry> AssetBundlePathData;  // where content packages are
    static inline engine::PerRun<Entry> AssetBundlePostfixData;
    static inline engine::PerRun<Entry> LatestFileNameData;  // name of the file with the latest configuration's version
    static inline engine::PerRun<Entry> BTLData;
    static inline engine::PerRun<Entry> TimestampData;
    static inline engine::PerRun<Entry> ServicesData;  // environment of outside services

    static void SetupConfigs();  // creates all of them again
    static void RestorePredefinedDataSet(BuildConfigurationPredefinedSet predefinedSet);
    static void SaveAllPrefs();
};
