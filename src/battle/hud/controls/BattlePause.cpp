/*
 * Opens the pause menu on BattleNews::OnPause and holds the fight while it is up. Creating the
 * menu stops time and fills the option rows from the fight's settings, and the rows write back
 * into them through callbacks. The close button and giving up both end in Close, which saves the
 * rows, logs the pause, lets time run again and destroys the menu. Giving up asks first and tells
 * the battle system only after a Yes.
 */
#include "battle/hud/controls/BattlePause.hpp"

#include "battle/flow/BattleManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/report/ShareBattle.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "dialogs/DialogManager.hpp"
#include "kit/rewards/DungeonTreasureNumDialogContent.hpp"
#include "records/master/message_ids.hpp"
#include "sns/SnsManager.hpp"

namespace App
{

HOVRA_COMPONENT(BattlePause)
HOVRA_COMPONENT(BattleWindows)

void BattleWindows::WhenCreated() { BattleNews::OnPause.Add({this, &BattleWindows::OpenPause}); }

void BattleWindows::OpenPause()
{
    // Only the topmost dialog is closed, and only if there is one.
    if (const auto dialog = DialogManager::GetDialog(DialogManager::GetTopDialogId()))
        dialog->ForceClose();
    Instantiate(_battlePause, GetSceneObject());
}

void BattlePause::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_buttonClose, _buttonGiveUp, _battleOptionMenuItemFormats));
    fields.BindOptional(NAMED(_captureScreenButton, _captureHideRoot));
}

void BattlePause::WhenCreated()
{
    // Close passes this time on to the pause log, so it is taken as the menu opens.
    _dateStart = TimeUtil::ServerTime();
    // Close undoes this; a way out that went round it would leave the fight paused.
    NormalBattleSystem::Instance()->TimeScale.SetPaused(true);
    UIUtil::AddListener(_buttonClose, {this, &BattlePause::OnTapBack});
    OnTap(_buttonGiveUp, {this, &BattlePause::GiveUp});
    InitializeOptions();
}

void BattlePause::WhenStarted()
{
    if (_captureScreenButton) // the fight itself is what others see
        SnsManager::ShareFrom(_captureScreenButton, this,
            {Always, [] { return TellBattle(MstSnsMessageEnum::BattlePause); }}, {this, &BattlePause::IsIdle},
            _captureHideRoot);
}

void BattlePause::InitializeOptions() const
{
    using enum MstMessageTypeEnum;
    const BattleSettings& now = NormalBattleSystem::Instance()->Settings;
    // The option's number is the index of its row, so the scene must list the rows in the order of
    // the enum. An option beyond the five makes at() throw.
    const auto row = [&](Option option) -> OptionMenuItemFormat&
    { return *_battleOptionMenuItemFormats.at(size_t(option)); };
    // Ties a row to one field of the settings through a member pointer. A bool field makes an
    // on/off row; another type makes a row of numbers and must have a Max.
    const auto choose =
        [&]<class T>(Option option, T BattleSettings::* field, MstMessageTypeEnum title, MstMessageTypeEnum description)
    {
        OptionMenuItemFormat& item = row(option);
        // Only the field is captured, and the system is looked up at each change, because the
        // locals here are gone by the time a row calls back. The cast turns the row's number back
        // into the field's enum.
        const auto set = [field](auto value) { NormalBattleSystem::Instance()->Settings.*field = T(value); };
        if constexpr (std::is_same_v<T, bool>)
        {
            item.Initialize(now.*field, Message::Get(title), Message::Get(description));
            item.OnChangeBool = {this, set};
        }
        else
        {
            item.Initialize(int(now.*field), Message::Get(title), Message::Get(description), int(T::Max), false);
            item.OnChangeInt = {this, set};
        }
    };
    choose(Option::Target, &BattleSettings::Target, BattleConfig01Title, BattleConfig01Description);
    choose(Option::BossAuto, &BattleSettings::IsBossAuto, BattleConfig02Title, BattleConfig02Description);
    choose(Option::AutoOverDrive, &BattleSettings::AutoOverDrive, BattleConfig03Title, BattleConfig03Description);
    choose(Option::SkipOverDrive, &BattleSettings::SkipOverDrive, BattleConfig04Title, BattleConfig04Description);
    choose(
        Option::UseCorrectedMove, &BattleSettings::IsUseCorrectedMove, BattleConfig05Title, BattleConfig05Description);
}

void BattlePause::OnTapBack()
{
    if (IsIdle())
        Close();
}

void BattlePause::Close()
{
    // The rows are saved while the fight still stands. Destroying the menu comes last, as the
    // steps before it need its members.
    for (const auto& item : _battleOptionMenuItemFormats)
        item->Save();
    BattleManager::Instance()->Result()->AddBattlePauseLog(_dateStart);
    NormalBattleSystem::Instance()->TimeScale.SetPaused(false);
    GetSceneObject()->Destroy();
}

// ---- turning back

Routine BattlePause::GiveUp()
{
    // Any answer but Yes leaves the menu open and the fight paused.
    if (co_await OpenRetreatDialog() != Dialog::ButtonType::Yes)
        co_return;
    // The system hears of it before Close lets time run again, so the fight can't move on in
    // between.
    NormalBattleSystem::Instance()->OnGiveUp();
    Close();
}

Reply<Dialog::ButtonType> BattlePause::OpenRetreatDialog()
{
    using enum MstMessageTypeEnum;
    using Type = DungeonTreasureNumDialogContent::DungeonType;
    const BattleBasicData& battle = *BattleManager::Instance()->Setting();
    Ref<Dialog::Setting> setting;
    // These two kinds get a plain question with a message of their own. The others get a dialog
    // made from the battle's RetreatInfo, or from an empty one if it has none. There, escape and
    // rescue are tested before IsDungeon, so an escape battle in a dungeon counts as Escape and
    // not as Normal.
    if (battle.IsWallDefenseBattle() || battle.IsSeasonChallengeBattle())
    {
        setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
        setting->Title = DungeonTreasureNumDialogContent::GetRetreatTitle();
        setting->SetYesNo(Retreat, Cancel);
        setting->Message =
            Message::Get(battle.IsWallDefenseBattle() ? WdRetreatDialogMessage : SeasonChallengeRetreatDialogMessage);
    }
    else
        setting = DungeonTreasureNumDialogContent::MakeRetreatDialog(battle.RetreatInfo.value_or(RetreatInfo()),
            battle.IsEscapeBattle()       ? Type::Escape
                : battle.IsRescueBattle() ? Type::Rescue
                : battle.IsDungeon        ? Type::Normal
                                          : Type::None);
    return DialogManager::Ask(setting);
}

} // namespace App
