#include "services/platform/CompanyInfoManager.h"

#include <exception>

#include "core/native/PluginsUtils.h"
#include "engine/base/Log.h"
#include "engine/device/NativeHost.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE(CompanyInfoManager) {}

CompanyInfoManager* CompanyInfoManager::Instance() {
    return *engine::instanceOf<CompanyInfoManager>;
}

void CompanyInfoManager::OnCreate() {
    *engine::instanceOf<CompanyInfoManager> = this;
    engine::World::Keep(Owner());
    if (!engine::NativeHost::HasClass(kLibrary)) UseStub(std::string("there is no ") + kLibrary);

    PluginsUtils::displayCompanyPage = [this](PluginsUtils::CompanyPage page) {
        using enum PluginsUtils::CompanyPage;
        switch (page) {
            case MoreGames:
                return DisplayMoreGamesPage();
            case CorporateInfo:
                return DisplayCorporateInfo();
            case PrivacyPolicy:
                return DisplayPrivacyPolicy();
            case TermsAndConditions:
                return DisplayTermsAndConditions();
        }
    };
}

void CompanyInfoManager::OnEnd() {
    PluginsUtils::displayCompanyPage = nullptr;
}

void CompanyInfoManager::Display(const std::string& entryPoint) {
    try {
        if (!usesStub_) engine::NativeHost::Call(kLibrary, entryPoint);
    } catch (const std::exception& failure) {
        UseStub(failure.what());
    }
}

void CompanyInfoManager::UseStub(const std::string& reason) {
    usesStub_ = true;
    engine::Log::Info("CompanyInfo: using stub (" + reason + ").");
}
