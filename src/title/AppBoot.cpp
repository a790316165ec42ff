#include "title/AppBoot.hpp"

#include "core/actor/ActorManager.hpp"
#include "core/define/EnvSettingConstant.hpp"
#include "core/SceneDefine.hpp"
#include "core/SmartReporter.hpp"
#include "dialogs/ErrorHandler.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "storage/ConfigDefine.hpp"
#include "storage/GameSetting.hpp"
#include "storage/StreamingAssetsMaster.hpp"
#include "title/TitleHooks.hpp"

namespace App
{

HOVRA_COMPONENT(AppBoot)

void AppBoot::WhenCreated()
{
    StreamingAssetsMaster::Load(); // texts, before any server was asked
    TitleHooks::PrepareHub();
    TitleHooks::LoadAccountIds();
    SmartReporter::SetData("GitDate", std::string(AppFacts::Revision()));
    SmartReporter::SetData("GitBranch", std::string(AppFacts::Branch()));

    ActorManager::Instance()->Initialize();
    TitleHooks::MakePools();
    KeepFirstScene();

    GameSetting::Load();
    RememberVersion();
    TitleHooks::StartTransport();
    TitleHooks::StartAudio();
    ErrorHandler::AddComponent(GetSceneObject());
    TitleHooks::AddDownloadManager(GetSceneObject());
    GameSetting::ApplyVolume();
}

void AppBoot::KeepFirstScene()
{
    const Scene* scene = Scene::Active();
    if (scene->Name() == SceneDefine::GetName(SceneDefine::StaticScene::Init))
        for (SceneObject* root : std::vector(scene->Roots()))
            Scene::KeepForever(root);
}

void AppBoot::RememberVersion()
{
    Config::Prefs().Set(ConfigDefine::AppVersion, Text(std::string(AppFacts::Version())));
    Config::Prefs().Set(ConfigDefine::BuildNumber, Text(std::string(EnvSettingConstant::BuildNumber)));
    Config::Prefs().Save();
}

} // namespace App
