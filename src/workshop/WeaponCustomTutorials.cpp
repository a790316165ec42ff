// The first time at the bench: somebody leads the player's hand through one upgrade, and back to the map.
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/home.hpp"
#include "records/master/tutorial.hpp"
#include "workshop/upgrade/WeaponUpgrade.hpp"
#include "workshop/WeaponCustomSequence.hpp"

namespace App
{

using Lesson = MstTutorialMessageTypeEnum;

// Wherever the lesson ends, every touch belongs to the player again.
Routine WeaponCustomSequence::ShowTutorialUpgradeWeapon()
{
    const auto tutorials = TutorialManager::Instance();
    SetLed(true);
    tutorials->PlayedTemporaryTutorial(true);
    tutorials->SetExternalInput(false);
    tutorials->SetTransparentBlock(true);
    while (!_stateMachine.IsState(State::Idle))
        co_yield Frame();
    _weaponCustomCharacter->DispMessage(false);
    co_yield tutorials->ShowAndHideMessage(Lesson::QuestClearUpgradeWeapon_02);
    co_yield LeadTo(_tabButtons[size_t(Tab::Upgrade)], Lesson::QuestClearUpgradeWeapon_03);

    while (!IsIn(Tab::Upgrade) && !_stateMachine.IsState(State::Idle))
        co_yield Frame();
    const Handle<WeaponUpgrade> upgrade = dynamic_cast<WeaponUpgrade*>(GetTab());
    if (upgrade)
        co_yield ShowTutorialUpgrade(upgrade);
    co_yield LeadTo(_commonMenu->GetOpenButton(), Lesson{});
    co_yield _commonMenu->WaitOpen();
    if (const auto target = _commonMenu->GetTargetButton(MstHomeButtonTypeEnum::DungeonSelect))
        co_yield LeadTo(target, Lesson{});
    _weaponCustomCharacter->DispMessage(true);
    if (upgrade)
        upgrade->UpdateMessage();
    AppTimeUtil::EnableCheckRelogin = true;
    SetLed(false);
    TutorialManager::LetGo();
}

// While somebody leads the player's hand, only the way to the upgrades is open.
void WeaponCustomSequence::SetLed(bool isLed)
{
    _isLed = isLed;
    for (size_t i = 0; i < TabCount; ++i)
        UIUtil::SetButtonInteractable(_tabButtons[i], !isLed || Tab(i) == Tab::Upgrade);
}

Routine WeaponCustomSequence::ShowTutorialUpgrade(Handle<WeaponUpgrade> upgrade)
{
    const auto tutorials = TutorialManager::Instance();
    while (!upgrade->IsIdle() || !upgrade->IsItemListBoxReady())
        co_yield Frame();
    upgrade->SetItemListBoxScroll(false);
    const auto row = GetRecord(Master().Get<MstTutorialParamRecord>(), MstTutorialTypeEnum::QuestClearUpgradeWeapon);
    Handle<AppButton> item = upgrade->GetTargetItem(FieldOf(row, &MstTutorialParamRecord::WeaponId), 0);
    if (!item)
        item = upgrade->GetTargetItem(0, 0);
    co_yield LeadTo(item, Lesson::QuestClearUpgradeWeapon_04);
    upgrade->SetItemListBoxScroll(true);
    if (!upgrade->GetExecButton()->IsInteractable())
        co_return; // nothing is left to upgrade
    co_yield LeadTo(upgrade->GetExecButton(), Lesson{});
    while (!upgrade->IsIdle())
        co_yield Frame();
    if (!upgrade->GetExecButton()->IsInteractable())
        co_return; // the scrap doesn't suffice
    AppTimeUtil::EnableCheckRelogin = false;
    co_yield LeadTo(upgrade->GetExecButton(), Lesson::QuestClearUpgradeWeapon_05);
    tutorials->SetTransparentBlock(false); // the result is tapped away
    while (!upgrade->IsIdle())
        co_yield Frame();
    AppTimeUtil::EnableCheckRelogin = true;
    tutorials->SetTransparentBlock(true);
    co_yield tutorials->ShowAndHideMessage(Lesson::QuestClearUpgradeWeapon_06);
    co_yield tutorials->ShowAndHideMessage(Lesson::QuestClearUpgradeWeapon_07);
    co_yield tutorials->ShowImage(MstTutorialTypeEnum::WeaponUpgradeIntroduction);
}

// Says why, if there is something to say, and waits until that button was tapped, which does what it always does. One
// that isn't there counts as tapped.
Routine WeaponCustomSequence::LeadTo(Handle<AppButton> target, MstTutorialMessageTypeEnum message)
{
    const auto tutorials = TutorialManager::Instance();
    tutorials->SetTransparentBlock(true);
    if (message != Lesson{})
        co_yield tutorials->ShowAndHideMessage(message);
    if (!target)
        co_return;
    const Answer<bool> isTapped;
    const Callback<void()> onTap{this, [isTapped] { *isTapped = true; }};
    UIUtil::SetButtonInteractable(target, true);
    UIUtil::AddListener(target, onTap);
    co_yield tutorials->ShowRectBlock(TutorialManager::RectBlockSetting::Around(target));
    tutorials->SetTransparentBlock(false);
    while (target && !*isTapped)
        co_yield Frame();
    UIUtil::RemoveListener(target, onTap);
    tutorials->ClearBlock();
    tutorials->SetTransparentBlock(true);
}

} // namespace App
