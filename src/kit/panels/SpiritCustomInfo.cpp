/*
 * Shows one spirit on a panel with two pages, its own status and its protection, or an empty state
 * when there is none. Initialize stores the setting, and the Show methods fill both pages from
 * that shared _setting and the master data, so turning the page only switches what is displayed.
 * ShowPage keeps _page, which the listeners of the panel's own buttons check together with IsIdle
 * before they act. UpdateLevelStatus and SetLimitBreakNum lay a preview over this without touching
 * the player's data.
 */
#include "kit/panels/SpiritCustomInfo.hpp"

#include "core/Message.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/party/PartyStore.hpp"
#include "kit/panels/SpiritTarget.hpp"
#include "records/master/battle.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/spirit.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritCustomInfo)

void SpiritCustomInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullInfo, _nullEmpty, _spiritName, _dispLv, _maxLv, _charaEditSpiritInfoParamTexts,
        _spiritListItem, _spiritAbilityItem));
    // A layout may lack these. The ones that are called through -> are tested for null first, so a
    // new call on one of them needs the same test.
    fields.BindOptional(NAMED(_nullBase01, _nullBase02, _nullLock, _nullTargetType, _openLockIcon, _closeLockIcon,
        _protectionLock, _protectionButton, _backProtectionButton, _lockButton, _bonusButton, _openButton, _anotherName,
        _dispLvOnUp, _maxLvUp, _targetNameText, _protectionAnotherName, _protectionSpiritName, _protectionSpiritLv,
        _protectionSpiritMaxLv, _protectionLockText, _spiritBonusButtonText));
    fields.BindOptional(NAMED(_protectionSpiritListItem, _simpleLimitBreakIconList, _protectionLimitBreakIconList,
        _evolutionAbilityItem1, _evolutionAbilityItem2, _spiritSkillItem, _weaponTypeIcon, _attributionIcon,
        _spiritInfoProtection, _formationInfo, _sizeControlAnimation));
}

void SpiritCustomInfo::WhenCreated()
{
    // A button answers only on the page it was bound for and while the component is idle, so a tap
    // that comes too late or during another task does nothing.
    const auto bind = [this](AppButton* button, Page from, auto&& tap)
    {
        UIUtil::AddListener(button,
            {this, [this, from, tap]
                {
                    if (IsIdle() && _page == from)
                        tap();
                }});
    };
    bind(_protectionButton, Page::Status, [this] { ShowPage(Page::Protection); });
    bind(_backProtectionButton, Page::Protection, [this] { ShowPage(Page::Status); });
    bind(_openButton, Page::Status, [this] { OnTapOpen(); });
    bind(_bonusButton, Page::Status,
        [this]
        {
            using Bonus = SpiritInfoBonusDialogContent::Mode;
            OnOpenSpiritBonus(_setting.Spirit, _setting.Mode == Mode::Evolution ? Bonus::Evolution : Bonus::LimitBreak);
        });
    // The lock can be changed from both pages, so this button doesn't go through bind. Page::Empty
    // has to be left out, since _setting.Spirit is null there and is dereferenced here.
    UIUtil::AddListener(_lockButton,
        {this, [this]
            {
                if (IsIdle() && _page != Page::Empty)
                    OnTapLock(_setting.Spirit->UniqueIdx);
            }});

    using AbilityType = CharaInfoAbilityWindow::AbilityType;
    const auto tellOf = [this](AbilityType type) -> Callback<void(Ref<const MstAbilityRecord>)>
    { return {this, [this, type](const Ref<const MstAbilityRecord>& ability) { OnTapAbility(ability, type); }}; };
    for (const auto& item : {_spiritAbilityItem, _evolutionAbilityItem1, _evolutionAbilityItem2})
        if (item)
            item->OnTap = tellOf(AbilityType::Normal);
    if (_spiritInfoProtection)
    {
        _spiritInfoProtection->OnTapProtectionAbility = tellOf(AbilityType::Protection);
        _spiritInfoProtection->OnTapPartyProtectionAbility = tellOf(AbilityType::PartyProtection);
    }
    if (_spiritSkillItem)
        _spiritSkillItem->OnTap = {this, [this](const auto& skill, auto slot) { OnTapSkill(skill, slot); }};
    ShowPage(_page);
}

SpiritCustomInfo::Setting SpiritCustomInfo::CreateSetting(const Ref<SpiritData>& spirit, Mode mode, bool isFull,
    const Ref<PartyData>& party, const List<Ref<PartyData>>& localPartys,
    const Ref<const PartyEditQuestInfo>& questInfo)
{
    const PartyStore* const store = Hub<PartyStore>();
    return {.Spirit = spirit,
        .Mode = mode,
        .IsFull = isFull,
        .QuestInfo = questInfo,
        .PartyData = party ? party : store->GetCurrentPartyData(),
        .LocalPartys = localPartys.IsAbsent() ? store->Partys() : localPartys};
}

void SpiritCustomInfo::Initialize(const Setting& setting)
{
    // The Show methods read _setting and not the parameter, so it has to be stored before any of
    // them runs.
    _setting = setting;
    if (setting.Mode == Mode::CharaEdit && UIUtil::IsDisplayHierarchy(_sizeControlAnimation))
        UIUtil::PlaySafe(_sizeControlAnimation, setting.IsFull ? "OpenLoop" : "CloseLoop");
    if (!setting.Spirit)
    {
        ShowPage(Page::Empty);
        return;
    }
    if (const auto record = GetSpiritRecord(setting.Spirit))
    {
        ShowNames(*record);
        ShowCells();
        ShowBlessing(*record);
        ShowProtection(*record);
    }
    // ShowPage hides this button for the empty page but doesn't show it for the others, so it has
    // to be turned on again here once there is a spirit.
    SetBonusButton(setting.Mode != Mode::CharaEdit);
    UIUtil::SetText(_spiritBonusButtonText,
        Message::Get(setting.Mode == Mode::Evolution ? MstMessageTypeEnum::SpiritEvolutionBonus
                                                     : MstMessageTypeEnum::SpiritLevelBonus));
    // Whoever reads the protection page stays on it when another spirit is chosen. From Empty or
    // Status the result is Status.
    ShowPage(_page == Page::Protection ? _page : Page::Status);
    ShowLock();
}

void SpiritCustomInfo::SetEmpty() { Initialize({.Mode = _setting.Mode, .IsFull = _setting.IsFull}); }

void SpiritCustomInfo::ShowPage(Page page)
{
    _page = page;
    // Mode::Normal alone has buttons to turn the page. In LimitBreak and Evolution both stay
    // hidden, and CharaEdit has _openButton on the status page instead.
    const bool canTurn = _setting.Mode == Mode::Normal;
    UIUtil::SetDisplay(_nullInfo, page == Page::Status);
    UIUtil::SetDisplay(_nullBase01, page != Page::Protection);
    UIUtil::SetDisplay(_nullBase02, page == Page::Protection);
    UIUtil::SetDisplay(_nullEmpty, page == Page::Empty);
    UIUtil::SetDisplay(_protectionButton, page == Page::Status && canTurn);
    UIUtil::SetDisplay(_backProtectionButton, page == Page::Protection && canTurn);
    UIUtil::SetDisplay(_openButton, page == Page::Status && _setting.Mode == Mode::CharaEdit);
    UIUtil::SetDisplay(_nullLock, page != Page::Empty && _setting.Mode != Mode::CharaEdit);
    if (page == Page::Empty)
        SetBonusButton(false);
}

void SpiritCustomInfo::ShowLock()
{
    const bool isLocked = _setting.Spirit && _setting.Spirit->IsLock;
    UIUtil::SetDisplay(_openLockIcon, !isLocked);
    UIUtil::SetDisplay(_closeLockIcon, isLocked);
}

void SpiritCustomInfo::ShowNames(const MstSpiritRecord& record)
{
    const std::string level = std::to_string(_setting.Spirit->Lv);
    const std::string limit = "/" + std::to_string(GetCurrentMaxLevel(_setting.Spirit, Master()));
    UIUtil::SetText(_anotherName, record.AnotherName);
    UIUtil::SetText(_protectionAnotherName, record.AnotherName);
    UIUtil::SetText(_spiritName, record.DisplayName);
    UIUtil::SetText(_protectionSpiritName, record.DisplayName);
    UIUtil::SetText(_dispLv, level);
    UIUtil::SetText(_protectionSpiritLv, "Lv." + level);
    UIUtil::SetText(_maxLv, limit);
    UIUtil::SetText(_protectionSpiritMaxLv, limit);
    // Ends a preview by UpdateLevelStatus, which may have swapped these labels for their "Up"
    // twins. Without this, a new spirit could still show the level previewed for the last one.
    for (const auto& [shown, hidden] : {std::pair(_dispLv, _dispLvOnUp), {_maxLv, _maxLvUp}})
    {
        UIUtil::SetDisplay(shown, true);
        UIUtil::SetDisplay(hidden, false);
    }
}

void SpiritCustomInfo::ShowCells()
{
    SpiritListItem::Setting cell{.Spirit = _setting.Spirit,
        .DispParam = SpiritListItem::DispParam::Rarity,
        .PartyData = _setting.PartyData,
        .LocalPartys = _setting.LocalPartys,
        .QuestInfo = _setting.QuestInfo,
        .IsEdit = _setting.Mode == Mode::CharaEdit};
    // The order matters: the quest is cleared after the first cell, so _spiritListItem has to come
    // first to get it.
    for (const auto& item : {_spiritListItem, _protectionSpiritListItem})
    {
        if (!item)
            continue;
        item->OnTap = {this, [this](SpiritListItem* tapped) { OnTapSpiritItem(tapped); }};
        item->Initialize(cell);
        cell.QuestInfo = nullptr; // the other page doesn't ask how it suits a quest
    }
    for (const auto& breaks : {_simpleLimitBreakIconList, _protectionLimitBreakIconList})
        if (breaks)
            breaks->Initialize({.Mode = LimitBreakSetting::Mode::Spirit, .Spirit = _setting.Spirit});
}

void SpiritCustomInfo::ShowBlessing(const MstSpiritRecord& record)
{
    const auto& spirit = _setting.Spirit;
    ShowStatusUps(_charaEditSpiritInfoParamTexts, GetStatusUpRecord(&record, Master()), spirit);
    const auto blessing = Master().Get<MstSpiritBlessingRecord>().Get(record.BlessingId);
    // This ability doesn't wait for an evolution, hence true. The button hides itself if the id is
    // 0 or less.
    _spiritAbilityItem->Initialize(FieldOf(blessing, &MstSpiritBlessingRecord::AbilityId), true);
    ShowEvolutionAbilities(*spirit, _evolutionAbilityItem1, _evolutionAbilityItem2);
    if (_spiritSkillItem)
        _spiritSkillItem->Initialize(spirit, false);
    const std::string target = ShowTarget(_weaponTypeIcon, _attributionIcon,
        FieldOf(blessing, &MstSpiritBlessingRecord::TargetWeaponCategoryId),
        FieldOf(blessing, &MstSpiritBlessingRecord::TargetMagicAttributionId));
    UIUtil::SetDisplay(_nullTargetType, !target.empty());
    UIUtil::SetText(_targetNameText, Message::Get(MstMessageTypeEnum::TargetCondition, {target}));
}

void SpiritCustomInfo::ShowProtection(const MstSpiritRecord& record)
{
    const bool isOpen = IsOpenProtection(_setting.Spirit, Master());
    UIUtil::SetDisplay(_protectionLock, !isOpen);
    UIUtil::SetDisplay(_protectionLockText, !isOpen);
    UIUtil::SetText(_protectionLockText,
        Message::Get(MstMessageTypeEnum::ProtectionCondition, {GetProtectionLevel(_setting.Spirit, Master())}));
    if (_spiritInfoProtection)
        _spiritInfoProtection->Initialize(_setting.Spirit);
    // The formation is two steps away: the record names a key, and the key names the formation.
    // Without a key the second lookup must not run, since it dereferences key.
    const auto key = Master().Get<MstSpiritProtectionKeyRecord>().Get(record.ProtectionKeyId);
    const auto formation = key ? Master().Get<MstBattleFormationRecord>().Get(key->FormationId) : nullptr;
    if (_formationInfo && formation)
        _formationInfo->Initialize(formation);
}

void SpiritCustomInfo::Refresh()
{
    if (!_setting.Spirit)
        return;
    // Looks the spirit up again by its UniqueIdx, as the stored Ref may not hold the player's
    // current data. If nothing is found, Initialize gets a null spirit and shows the empty page.
    const auto spirit = Shared::GetSpiritData(&Hub()->User(), _setting.Spirit->UniqueIdx);
    Initialize(CreateSetting(spirit, _setting.Mode, true));
    // Initialize resets the previewed level by itself, but the added breaks are set separately and
    // have to go back to 0 here.
    SetLimitBreakNum(0);
}

void SpiritCustomInfo::RefreshChangeLock()
{
    if (!_setting.Spirit)
        return;
    const auto spirit = Shared::GetSpiritData(&Hub()->User(), _setting.Spirit->UniqueIdx);
    if (!spirit)
        return;
    // Swaps the spirit without a full Initialize, so the page, the fold and a previewed level stay
    // as they are. It has to happen before the two calls below, which read _setting.
    _setting = CreateSetting(spirit, _setting.Mode, _setting.IsFull, {}, {}, _setting.QuestInfo);
    ShowCells();
    ShowLock();
}

void SpiritCustomInfo::UpdateLevelStatus(const CalcSpiritLv::LvData& lvData, int addLimitBreakNum)
{
    const auto& spirit = _setting.Spirit;
    if (!spirit || lvData.UniqueIdx != spirit->UniqueIdx)
        return;
    // With a spirit at 30 of 50 and lvData at 34 of 50, _dispLvOnUp shows "34" in place of
    // _dispLv, while _maxLv keeps its "/50". At 34 of 60, _maxLvUp shows "/60" in its place as
    // well.
    const bool isLevelSame = lvData.Lv == spirit->Lv;
    const bool isLimitSame = lvData.MaxLv == GetCurrentMaxLevel(spirit, Master());
    const std::string level = std::to_string(lvData.Lv), limit = "/" + std::to_string(lvData.MaxLv);
    UIUtil::SetDisplay(_dispLv, isLevelSame);
    UIUtil::SetDisplay(_dispLvOnUp, !isLevelSame);
    UIUtil::SetText(isLevelSame ? _dispLv : _dispLvOnUp, level);
    UIUtil::SetDisplay(_maxLv, isLimitSame);
    UIUtil::SetDisplay(_maxLvUp, !isLimitSame);
    // _maxLv needs no new text, because it is shown only when the limit equals the spirit's
    // present one, which ShowNames has written.
    UIUtil::SetText(_maxLvUp, limit);
    UIUtil::SetText(_protectionSpiritLv, "Lv" + level);
    UIUtil::SetText(_protectionSpiritMaxLv, limit);

    // The change is made on a copy, so the player's data stays as it is and repeated calls don't
    // add up: from 2 breaks, passing 1 twice gives 3 both times. The copy ends with this method,
    // so a row must not keep the pointer.
    SpiritData next = *spirit;
    next.Lv = lvData.Lv;
    next.LimitBreakCnt += addLimitBreakNum;
    for (const auto& row : _charaEditSpiritInfoParamTexts)
        row->SetValue(&next, isLevelSame && addLimitBreakNum == 0 ? ParamText::Type::Normal : ParamText::Type::Up);
    if (_spiritInfoProtection)
        _spiritInfoProtection->SetLevelEffect(lvData.Lv);
}

void SpiritCustomInfo::SetLimitBreakNum(int num)
{
    if (_simpleLimitBreakIconList)
        _simpleLimitBreakIconList->SetParam(num);
}

void SpiritCustomInfo::SetBonusButton(bool enable) { UIUtil::SetDisplay(_bonusButton, enable); }

void SpiritCustomInfo::PlayAnimation(const std::string& stateName)
{
    if (_page != Page::Protection && IsActiveAndEnabled()) // one that is hidden would do so when it is shown
        Do({this, [this, stateName] { return PlaySize(stateName); }});
}

// The name is taken by value so that it lives in the coroutine's frame. A reference could dangle
// once the caller has returned.
Routine SpiritCustomInfo::PlaySize(std::string stateName)
{
    co_yield UIUtil::WaitForPlayAnimation(_sizeControlAnimation, std::move(stateName));
}

} // namespace App
