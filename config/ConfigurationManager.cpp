#include "config/ConfigurationManager.h"

#include "economy/SpinPrize.h"
#include "engine/base/Log.h"

static engine::PerRun<engine::Ref<ConfigurationManager>> instance;

ConfigurationManager::ConfigurationManager() = default;
ConfigurationManager::~ConfigurationManager() = default;

ConfigurationManager* ConfigurationManager::Instance() {
    return *instance;
}

void ConfigurationManager::OnCreate() {}

void ConfigurationManager::OnStart() {
    *instance = this;
}

void ConfigurationManager::OnEnd() {}

void ConfigurationManager::ReportMissing(const std::string& what) const {
    if (reported_.insert(what).second) engine::Log::Warning("[Configuration] There is no " + what);
}

void ConfigurationManager::AddCustomizationPackage(const std::string& package) {
    auto& packages = customizationAssetBundlePackNames;
    if (package.empty() || package == "none") return;
    if (std::find(packages.begin(), packages.end(), package) == packages.end()) packages.push_back(package);
}
