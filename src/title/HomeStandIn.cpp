#include "audio/AudioManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Screen.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/ui/Label.hpp"
#include "hub/HubBase.hpp"
#include "menus/OptionMenuDialogContent.hpp"
#include "menus/UserSupportMenuDialogContent.hpp"
#include "quest/QuestManager.hpp"
#include "records/master/chara.hpp"
#include "records/master/player.hpp"
#include "records/user/profile.hpp"
#include "title/TitleSequence.hpp"

namespace App
{

// Until the home screen stands: who the player is, and the ways to other screens.
class HomeStandIn final : public Screen
{
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_name, _level, _stamina, _optionButton, _supportButton, _storyList));
        fields.BindOperations(this,
            NAMED(&HomeStandIn::OnTapBack, &HomeStandIn::OnTapWeapons, &HomeStandIn::OnTapStories,
                &HomeStandIn::OnTapQuest, &HomeStandIn::OnTapCrew));
    }
    void WhenCreated() override
    {
        OnTap(_optionButton, {Always, [] { return OptionMenuDialogContent::Show(); }});
        OnTap(_supportButton, {Always, [] { return UserSupportMenuDialogContent::Show(); }});
    }
    void WhenStarted() override
    {
        const UserData& user = Hub()->User();
        if (user.Profile)
        {
            const auto charas = MasterdataAccessor::Instance().Get<MstCharaRecord>();
            _name->Text = user.Profile->HeroName.empty() ? Text(GetDefaultHeroName(charas)) : user.Profile->HeroName;
            _level->Text = "Lv. " + std::to_string(user.Profile->UserLv);
        }
        _stamina->Text = std::to_string(GetCurrentStamina(MstStaminaTypeEnum::Main));
        if (!AudioManager::IsSamePlayBgm(BgmMap::GetId(BgmMap::BundleCue::Bgm_Login)))
            AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Home);
        NowLoading::Instance()->Hide();
    }
    void EachFrame() override
    {
        Screen::EachFrame();
        if (!_isNewDay && !TitleSequence::IsBusyReturnTitle)
            _isNewDay = AppTimeUtil::CheckReloginDialog();
    }
    void OnTapBack() override { TitleSequence::ReturnToTitle(false); }
    void OnTapWeapons() { GoTo(SceneDefine::StaticScene::WeaponCustom); }
    void OnTapCrew() { GoTo(SceneDefine::StaticScene::PartyEdit); }
    void OnTapStories() { _storyList->SetActive(true); }
    void OnTapQuest()
    {
        constexpr int64_t NoChangeGiven = 1000041;
        Run(QuestManager::Instance()->StartQuest(MakeRef<QuestStartData>(QuestStartData{.QuestId = NoChangeGiven})));
    }

    Handle<SceneObject> _storyList;
    Handle<Label> _name, _level, _stamina;
    Handle<AppButton> _optionButton, _supportButton;
    bool _isNewDay = false; // the player was told
};

HOVRA_COMPONENT(HomeStandIn)

} // namespace App
