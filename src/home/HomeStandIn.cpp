#include "audio/AudioManager.hpp"
#include "core/QelComponent.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/player/MstStaminaRecordExtensions.hpp"
#include "data/rules/style/MstPlayerStyleRecordExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/ui/Label.hpp"
#include "hub/DataManager.hpp"
#include "records/master/chara.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "records/user/item.hpp"
#include "records/user/profile.hpp"
#include "title/TitleSequence.hpp"

namespace App
{

// Until the home screen stands: who the player is, and the way back.
class HomeStandIn final : public QelComponent
{
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_name, _level, _stamina));
        fields.BindOperations(this, NAMED(&HomeStandIn::OnTapBack));
    }
    void WhenStarted() override
    {
        const UserData& user = DataManager::Instance()->User();
        if (user.Profile)
        {
            _name->Text = user.Profile->HeroName.empty() ? NameOfHero() : user.Profile->HeroName;
            _level->Text = "Lv. " + std::to_string(user.Profile->UserLv);
        }
        if (!user.Staminas.empty())
            _stamina->Text = std::to_string(GetCurrentStamina(MasterdataAccessor::Instance(), MstStaminaTypeEnum::Main,
                user.Staminas[0]->StaminaRefillTime, TimeUtil::ServerTime(), user.Staminas[0]->OverflowStamina,
                user.Profile ? std::optional(user.Profile->UserLv) : std::nullopt));
        if (!AudioManager::IsSamePlayBgm(BgmMap::GetId(BgmMap::BundleCue::Bgm_Login)))
            AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Home);
        NowLoading::Instance()->Hide();
    }
    void EachFrame() override
    {
        if (!_isNewDay && !TitleSequence::IsBusyReturnTitle)
            _isNewDay = AppTimeUtil::CheckReloginDialog();
    }
    static std::string NameOfHero() // until the player has chosen one
    {
        const MasterdataAccessor& master = MasterdataAccessor::Instance();
        const auto style = master.Get<MstPlayerStyleRecord>().Get(GetFirstHeroStyle(master));
        const auto chara = style ? master.Get<MstCharaRecord>().Get(style->CharaId) : nullptr;
        return chara ? chara->DisplayName : Text();
    }
    void OnTapBack() { TitleSequence::ReturnToTitle(false); }

    Handle<Label> _name, _level, _stamina;
    bool _isNewDay = false; // the player was told
};

HOVRA_COMPONENT(HomeStandIn)

} // namespace App
