#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "home/HomeSequence.hpp"
#include "hub/HubBase.hpp"
#include "menus/OptionMenuDialogContent.hpp"
#include "menus/UserSupportMenuDialogContent.hpp"
#include "records/master/chara.hpp"
#include "records/user/profile.hpp"

namespace App
{

// The home after the service's end, until it has a screen of its own: who the player was, and the way back.
class HomeStandIn final : public Screen
{
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_name, _level, _optionButton, _supportButton, _backButton));
    }
    void WhenCreated() override
    {
        OnTap(_optionButton, {Always, [] { return OptionMenuDialogContent::Show(); }});
        OnTap(_supportButton, {Always, [] { return UserSupportMenuDialogContent::Show(); }});
        UIUtil::AddListener(_backButton, {this, &HomeStandIn::OnTapBack});
    }
    void WhenStarted() override
    {
        if (const auto profile = Hub()->User().Profile)
        {
            const auto charas = MasterdataAccessor::Instance().Get<MstCharaRecord>();
            _name->Text = profile->HeroName.empty() ? Text(GetDefaultHeroName(charas)) : profile->HeroName;
            _level->Text = "Lv. " + std::to_string(profile->UserLv);
        }
        HomeSequence::PlayHomeBgm();
        NowLoading::Instance()->Hide();
    }
    void OnTapBack() override { GoTo(SceneDefine::StaticScene::Title); }

    Handle<Label> _name, _level;
    Handle<AppButton> _optionButton, _supportButton, _backButton;
};

HOVRA_COMPONENT(HomeStandIn)

} // namespace App
