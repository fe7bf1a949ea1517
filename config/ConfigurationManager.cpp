// Loads the configuration at start, or when the server announces a newer version:
// get the latest version's number -> download it, or use existing files, or the built-in ones -> read -> parse.
// After any failure the built-in configuration is used. With the local backend it is always used.
#include "config/ConfigurationManager.h"

#include <algorithm>

#include "app/AssetBundleDownloadsManager.h"
#include "app/LocalizationManager.h"
#include "config/BuildConfigurationHandling.h"
#include "config/BuiltInFiles.h"
#include "config/ConfigurationDownloader.h"
#include "core/text/StringExtensions.h"
#include "economy/wheel/SpinPrize.h"
#include "engine/base/Log.h"
#include "engine/net/Http.h"
#include "engine/scene/Routine.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"
#include "promotions/game/panels/WhatsNewData.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(ConfigurationManager) {
    FIELDS(PromoSystems, updateConfigGfx, ClearBundleVersion);
}

DESCRIBE_RECORD(PromoSystemData) {
    FIELDS(PromoSystemID, PromoTextAsset);
}

static constexpr const char* latestVersionId = "k_lstvrs_cnf";

ConfigurationManager::ConfigurationManager() = default;
ConfigurationManager::~ConfigurationManager() = default;

ConfigurationManager* ConfigurationManager::Instance() {
    return *instanceOf<ConfigurationManager>;
}

void ConfigurationManager::OnCreate() {
    World::Keep(Owner());
    ConfigurationDownloader* downloader = ConfigurationDownloader::GetOrCreate(true);
    downloader->OnUpdateSuccess.Add(this, &ConfigurationManager::OnOnUpdateSuccess);
    downloader->OnUpdateFailed.Add(this, &ConfigurationManager::OnOnUpdateFailed);
    downloader->OnJsonFileLoaded.Add(this, &ConfigurationManager::OnOnJsonFileLoaded);
    downloader->OnTextFileLoaded.Add(this, &ConfigurationManager::OnOnTextFileLoaded);
    for (const PromoSystemData& system : PromoSystems)
        m_kPromoSystems.Set(system.PromoSystemID, std::make_shared<PromoSystemData>(system));
    PromoSystems.clear();
    ResetFilesDownloadState();
}

void ConfigurationManager::OnStart() {
    if (!*BuildConfigurationHandling::LatestFileNameData) BuildConfigurationHandling::SetupConfigs();
    *instanceOf<ConfigurationManager> = this;
    InitializeConfigurationFile();
}

void ConfigurationManager::InitializeConfigurationFile() {
    Instance()->CheckConfigurationFile();
}

void ConfigurationManager::CheckConfigurationFile() {
    checkAgain_ = isUnderWay_;
    if (isUnderWay_) return;
    isUnderWay_ = true;
    StartRoutine(CheckLatestVersion());
}

bool ConfigurationManager::IsLocalServer(ServerCategory serverCategory) {
    return serverCategory == ServerCategory::Local || serverCategory == ServerCategory::Developer1;
}

// URL of a file on the server for configurations.
static std::string Address(std::string_view file) {
    return Str((*BuildConfigurationHandling::ConfigurationData)->GetCurrentValue(), "/", file);
}

// For small files that the game can do without, and so doesn't wait for long.
static HttpRequest ShortNotice(std::string address) {
    return {.url = std::move(address), .totalSeconds = 5, .mostBytes = 64 << 10};
}

static void RemoveWaitingPanel() {
    if (UIRoot* root = UIRoot::Instance()) root->RemoveWaitingPanel();
}

Routine ConfigurationManager::CheckLatestVersion() {
    ServerConnection* connection = ServerConnection::Instance();
    if (*ServerConnection::UseOfflineBackend || !connection || IsLocalServer(connection->currentServerData.category)) {
        int before = latestConfigVersion;
        ProceedWithoutDownloading(true);
        *WhatsNewData::configVersion = {before, latestConfigVersion};
        co_return;
    }

    *IsUploadingConfig = true;
    std::string latestFile = (*BuildConfigurationHandling::LatestFileNameData)->GetCurrentValue();
    HttpCall call(ShortNotice(StringExtensions::NoCache(Address(latestFile))));
    while (!call.IsDone()) co_await NextFrame();

    int stored = Settings::Shared().GetInt(latestVersionId, DEFAULT_LATEST);
    int latest;
    if (!call.Reply().error.empty() || !Parse(call.Reply().body, latest)) {
        Log::Warning(Str("[Configuration] The latest version is not known: ", call.Reply().error, call.Reply().body));
        latestConfigVersion = stored;
        ProceedWithoutDownloading(!Settings::Shared().Has(latestVersionId) || stored < DEFAULT_LATEST);
        RemoveWaitingPanel();
        co_return;
    }

    *WhatsNewData::configVersion = {stored, latest};
    *WHATSNEW_RULES_PARSE_NEEDED = true;
    if (CheckMissingFiles()) {
        if (latest > DEFAULT_LATEST)
            Download(latest);
        else
            ProceedWithoutDownloading(true);
    } else if (stored < latest) {
        Download(std::max(latest, DEFAULT_LATEST));
    } else {
        latestConfigVersion = stored;
        ProceedWithoutDownloading(false);
        RemoveWaitingPanel();
    }
}

void ConfigurationManager::Download(int version) {
    const LocalizationManager* texts = LocalizationManager::Instance();
    if (UIRoot* root = texts ? UIRoot::Instance() : nullptr)
        root->ShowWaitingPanel(texts->GetLocaleString("update_config_file"));
    for (const char* manager :
         {"CustomizationDownloadsManager", "TiersAndStadiumsDownloadsManager", "CareerSnapsDownloadsManager",
          "SpecialEventsDownloadsManager", "OfficialKitsDownloadsManager"})
        if (auto* packages = AssetBundleDownloadsManager::Find(manager)) packages->InvalidateManifest();
    if (updateConfigGfx) updateConfigGfx->Call("Show");
    *IsUploadingConfig = true;
    usesBuiltInFiles_ = false;
    ResetFilesDownloadState();
    newDownload = true;
    latestConfigVersion = version;
    ConfigurationDownloader::Get()->DownloadNewConfiguration(version);
}

void ConfigurationManager::OnOnUpdateSuccess() {
    if (updateConfigGfx) updateConfigGfx->Call("Hide");
    LoadConfigFilesInRAM();
}

void ConfigurationManager::OnOnUpdateFailed() {
    if (updateConfigGfx) updateConfigGfx->Call("Hide");
    ProceedWithoutDownloading(true);
}

// ---- Files

std::vector<std::string> ConfigurationManager::FileNames() const {
    std::vector<std::string> names = {VALUE_MAP_FILE, GAME_CONFIG_FILE, LOCALIZATION_FILE, TREAT_AB_TEST_FILE};
    for (const auto& [id, system] : m_kPromoSystems) names.push_back(system->FileName());
    return names;
}

bool ConfigurationManager::CheckMissingFiles() const {
    return !std::ranges::all_of(FileNames(), CheckFileDownloaded);
}

bool ConfigurationManager::CheckFileDownloaded(const std::string& fileName) {
    return Files::IsFile(Files::DataPath(fileName));
}

std::string ConfigurationManager::LoadFile(const std::string& fileName) {
    std::string text;
    Files::ReadText(Files::DataPath(fileName), text);
    return text;
}

void ConfigurationManager::SaveFile(const std::string& fileBytes, const std::string& fileName) {
    const std::string path = Files::DataPath(fileName);
    std::string error;
    if (fileBytes == LoadFile(fileName) || Files::Write(path, fileBytes, &error)) return;
    Log::Error("[Configuration] " + error);
    Files::Delete(path);  // else old texts would be read instead of the built-in ones
}

void ConfigurationManager::CheckExistOnDrive(const std::string& asset, const std::string& filename) {
    if (!CheckFileDownloaded(filename)) SaveFile(BuiltInFiles::Read(asset), filename);
}

// Uses the files in the data folder, or first replaces them with the built-in ones. The built-in ones are then read
// from their own folder, so that the game also starts when the disk is full.
void ConfigurationManager::ProceedWithoutDownloading(bool forceSaveFile) {
    newDownload = forceSaveFile;
    if (forceSaveFile) {
        if (!usesBuiltInFiles_) ResetFilesDownloadState();  // other files are in memory
        for (const std::string& name : FileNames()) SaveFile(BuiltInFiles::Read(name), name);
        latestConfigVersion = DEFAULT_LATEST;
    }
    usesBuiltInFiles_ = forceSaveFile;
    *IsUploadingConfig = false;
    if (ConfigurationFilesAreReady() && !AreThereErrorsInConfigurationFiles())
        FinishLoading();
    else
        LoadConfigFilesInRAM();
}

void ConfigurationManager::LoadConfigFilesInRAM() {
    ConfigurationDownloader& downloader = *ConfigurationDownloader::Get();
    std::string folder = usesBuiltInFiles_ ? BuiltInFiles::Folder() : Files::DataFolder();
    downloader.LoadJsonConfigurationFile("valueMap", VALUE_MAP_FILE, folder);
    downloader.LoadJsonConfigurationFile("gameConfig", GAME_CONFIG_FILE, folder);
    downloader.LoadTextConfigurationFile("abTest", TREAT_AB_TEST_FILE, folder);
    for (const auto& [id, system] : m_kPromoSystems)
        downloader.LoadTextConfigurationFile(id, system->FileName(), folder);
}

// ---- Which files have been read

void ConfigurationManager::ResetFilesDownloadState() {
    valueMap_ = gameConfig_ = treatABTest_ = {};
    for (const auto& [id, system] : m_kPromoSystems) system->Downloaded = system->Error = false;
}

bool ConfigurationManager::ConfigurationFilesAreReady() const {
    return gameConfig_.Downloaded && valueMap_.Downloaded && DownloadedAllPromoSystems() && treatABTest_.Downloaded;
}

bool ConfigurationManager::AreThereErrorsInConfigurationFiles() const {
    return gameConfig_.Error || valueMap_.Error || treatABTest_.Error || ThereArePromoErrors();
}

bool ConfigurationManager::DownloadedAllPromoSystems() const {
    return std::ranges::all_of(m_kPromoSystems, [](const auto& each) { return each.second->Downloaded; });
}

bool ConfigurationManager::ThereArePromoErrors() const {
    return std::ranges::any_of(m_kPromoSystems, [](const auto& each) { return each.second->Error; });
}

bool ConfigurationManager::IsPromo(Key id) const {
    return std::ranges::any_of(m_kPromoSystems,
                               [&](const auto& each) { return each.first == id || each.second->FileName() == id; });
}

static void Report(auto& file, const std::string& name, bool success) {
    file.Downloaded = true;
    file.Error = !success;
    if (!success) Log::Error("[Configuration] " + name + " can't be used");
}

void ConfigurationManager::OnOnJsonFileLoaded(const OnJsonFileLoadedEventArgs& e) {
    bool isValueMap = e.fileName == VALUE_MAP_FILE;
    Json& loaded = isValueMap ? loadedValueMap_ : loadedConfiguration_;
    loaded = e.fileContent[e.id];
    Report(isValueMap ? valueMap_ : gameConfig_, e.fileName, loaded.IsObject());
    CheckAndGoToParsing();
}

void ConfigurationManager::OnOnTextFileLoaded(const OnTextFileLoadedEventArgs& e) {
    if (IsPromo(e.id)) {
        PromoSystemData& system = *m_kPromoSystems.Get(e.id);
        if (e.success) system.LatestDataString = e.fileContent;
        Report(system, e.fileName, e.success);
    } else {
        if (e.success) treatABTestString = e.fileContent;
        Report(treatABTest_, e.fileName, e.success);
    }
    CheckAndGoToParsing();
}

void ConfigurationManager::CheckAndGoToParsing() {
    if (!ConfigurationFilesAreReady()) return;
    if (AreThereErrorsInConfigurationFiles()) return FallBack();

    latestValueMap = loadedValueMap_;
    latestConfiguration = loadedConfiguration_;
    try {
        ProcessConfigFile();
    } catch (const std::exception& error) {
        Log::Error(Str("[Configuration] ", error.what()));
        return FallBack();
    }
    OverrideUsedConfigurationVersion(latestConfigVersion);
    *IsUploadingConfig = false;
    if (newDownload && dataReady) {  // the game is running already
        if (ServerConnection* connection = ServerConnection::Instance()) connection->RestartGame();
        if (UIRoot* root = UIRoot::Instance()) root->OnConfigDataParsed();
    }
    newDownload = false;
    dataReady = true;
    FinishLoading();
}

void ConfigurationManager::FallBack() {
    ResetFilesDownloadState();
    if (!usesBuiltInFiles_) return ProceedWithoutDownloading(true);
    Log::Error("[Configuration] The built-in configuration can't be used");
    FinishLoading();
}

void ConfigurationManager::FinishLoading() {
    *IsUploadingConfig = false;
    isUnderWay_ = false;
    if (std::exchange(checkAgain_, false)) CheckConfigurationFile();
}

int ConfigurationManager::GetUsedConfigurationVersion() {
    return Settings::Shared().GetInt(latestVersionId);
}

void ConfigurationManager::OverrideUsedConfigurationVersion(int value) {
    Settings::Shared().SetInt(latestVersionId, value);
    Settings::Shared().Save();
}

// ---- The server's message that it is down

Routine ConfigurationManager::LoadServerDownInfoFile() {
    Json notice;
    if (!*ServerConnection::UseOfflineBackend) {  // the local backend is never down, and needs no network
        HttpCall call(ShortNotice(Address(SERVER_DOWN_INFO_FILE)));
        while (!call.IsDone()) co_await NextFrame();
        if (call.Reply().error.empty()) ParseJson(call.Reply().body, notice);
    }
    LocalizationManager* texts = LocalizationManager::Instance();
    std::string language = texts ? texts->CurrentLangId() : "en";
    auto textOf = [&](const char* member, const char* key, const char* withoutTexts) -> std::string {
        for (const std::string& id : {language, std::string("en")})
            if (const Json* text = notice[member].Object().Find(id)) return text->Text();
        return texts ? texts->GetLocaleString(key) : withoutTexts;
    };
    serverDownInfo = std::make_shared<ServerDownInfo>();
    serverDownInfo->title = textOf("title", "network_error_title", "Can't connect");
    serverDownInfo->subtitle =
        textOf("subtitle", "network_error_descr", "Please check your internet connection and try again.");
    serverDownInfo->canRetry = notice["settings"]["canRetry"].Bool(true);
    serverDownInfo->canContinue = notice["settings"]["canContinue"].Bool(true);
    serverDownInfo->endTimestamp = notice["settings"]["endTimestamp"].Integer(-1);
}

std::string ServerDownInfo::ToString() const {
    return Str("title : ", title, "\nsubtitle : ", subtitle, "\nendTimestamp : ", endTimestamp,
               "\nshowRetry : ", canRetry ? "True" : "False", "\n");
}

// ---- Used by all sections

void ConfigurationManager::ReportMissing(const std::string& what) const {
    if (std::find(reported_.begin(), reported_.end(), what) != reported_.end()) return;
    reported_.push_back(what);
    Log::Warning("[Configuration] There is no " + what);
}

void ConfigurationManager::AddPackage(std::vector<std::string>& packages, const std::string& package) {
    if (package.empty() || package == "none") return;
    if (std::find(packages.begin(), packages.end(), package) == packages.end()) packages.push_back(package);
}

void ConfigurationManager::RequestPackages(Key manager, const std::vector<std::string>& packages) {
    AssetBundleDownloadsManager* downloads = AssetBundleDownloadsManager::Find(manager);
    if (!downloads) return;
    if (packages.empty())
        downloads->SetNoNewRequests();
    else
        downloads->LoadRequest(packages);
}
