#pragma once
// The addresses, names and modes that a build uses.
#include <memory>

#include "config/BuildConfigurationData.h"
#include "engine/scene/PerRun.h"

class BuildConfigurationHandling {
public:
    using Entry = std::shared_ptr<BuildConfigurationData>;

    static inline engine::PerRun<BuildConfigurationPredefinedSet> thisPlatformPredefinedSet;

    // None before the first SetupConfigs().
    static inline engine::PerRun<Entry> ServerData;           // addresses of game servers; none without such a list
    static inline engine::PerRun<Entry> ConfigurationData;    // where newer configurations and notices are
    static inline engine::PerRun<Entry> AssetBundlePathData;  // where content packages are
    static inline engine::PerRun<Entry> AssetBundlePostfixData;
    static inline engine::PerRun<Entry> LatestFileNameData;  // the file that tells the latest configuration's version
    static inline engine::PerRun<Entry> BTLData;
    static inline engine::PerRun<Entry> TimestampData;
    static inline engine::PerRun<Entry> ServicesData;  // the services' environment

    static void SetupConfigs();  // makes all of them anew
    static void RestorePredefinedDataSet(BuildConfigurationPredefinedSet predefinedSet);
    static void SaveAllPrefs();
};
