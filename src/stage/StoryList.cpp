#include "audio/AudioManager.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "data/rules/QueryContext.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Screen.hpp"
#include "drama/player/DramaManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "records/master/drama.hpp"
#include "records/user/chara.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

// Every story, to be read at once.
class StoryList final : public Screen
{
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_items, _row));
        fields.BindOperations(this, NAMED(&StoryList::OnTapBack));
    }

    void WhenCreated() override
    {
        for (const MstDramaSceneRecord& scene : Master().Get<MstDramaSceneRecord>())
        {
            if (scene.Id == 0)
                continue;
            const auto button = Instantiate<AppButton>(_row, _items);
            button->GetSceneObject()->Name = "Story" + std::to_string(scene.Id);
            UIUtil::SetText(button, scene.TitleName);
            UIUtil::AddListener(button, {this, [this, id = scene.Id] { OnTapStory(id); }});
        }
    }

    void OnTapBack() override { GetSceneObject()->SetActive(false); }
    void OnTapStory(int64_t dramaSceneId)
    {
        if (!std::exchange(_isPlaying, true))
            Run(Play(dramaSceneId));
    }

    Routine Play(int64_t dramaSceneId)
    {
        const auto& master = Master();
        const auto scene = master.Get<MstDramaSceneRecord>().Get(dramaSceneId);
        auto crew = List<int64_t>::Empty();
        for (const auto& chara : Hub()->User().Charas)
            crew.push_back(chara->CharaId);

        const auto result = co_await DramaManager::Instance()->PlayToEnd(
            Hub<DramaSettings>()->CreateDramaSetting(App::GetWorldLayerId(scene, master), crew, dramaSceneId));
        if (result)
        {
            co_yield Hub<StoryProgress>()->SendOpenDrama(dramaSceneId);
            co_yield Hub<StoryProgress>()->SendReadDrama(result, false);
        }
        AppPrefs::SetDestinyId(0); // the Question is asked anew, as after a town's ending
        AppPrefs::SetShownDestinyRoute(MstDestinyRouteTypeFlags::Invalid);
        AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Home);
        co_yield NowLoading::Instance()->HideAndWaitFinish();
        _isPlaying = false;
    }

    Handle<SceneObject> _items;
    Ref<const Template> _row;
    bool _isPlaying = false;
};

HOVRA_COMPONENT(StoryList)

} // namespace App
