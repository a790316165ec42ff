/*
 * Fills a panel with one accessory: its name, status rows, abilities, icon and the controls that
 * suit the mode. Initialize clears the panel through SetEmpty, stores the setting and then shows
 * the parts again, while ShowRecord adds what comes from the master record. Taps on the icon, the
 * lock button and an ability row leave through OnShowInfo, OnTapLock and OnTapAbility, and each is
 * dropped while IsReady is false. CreateSetting helps callers by taking parties from the
 * PartyStore.
 */
#include "kit/panels/CharaEditAccessoryInfo.hpp"

#include "data/queries/gear/MstAccessoryRecordExtensions.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharaEditAccessoryInfo)

void CharaEditAccessoryInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullInfo, _nullEmpty, _accessoryIcon, _accessoryParamText, _accessoryName, _abilityItems));
    fields.BindOptional(
        NAMED(_nullParameter, _nullAbilityList, _nullButton, _nullLock, _iconLockOpen, _iconLockClose, _lockButton));
}

void CharaEditAccessoryInfo::WhenCreated()
{
    UIUtil::AddListener(_lockButton, {this, &CharaEditAccessoryInfo::OnTapLockButton});
}

CharaEditAccessoryInfo::Setting CharaEditAccessoryInfo::CreateSetting(const Ref<AccessoryData>& accessory, Mode mode,
    const Ref<PartyData>& party, const List<Ref<PartyData>>& localPartys,
    const Ref<const PartyEditQuestInfo>& questInfo, const Callback<bool()>& onParentReady)
{
    const PartyStore* const store = Hub<PartyStore>();
    // The party is replaced when it is null, the list only when it is absent, so a list that is
    // present but empty is kept.
    return {.Accessory = accessory,
        .Mode = mode,
        .QuestInfo = questInfo,
        .PartyData = party ? party : store->GetCurrentPartyData(),
        .LocalPartys = localPartys.IsAbsent() ? store->Partys() : localPartys,
        .OnParentReady = onParentReady};
}

void CharaEditAccessoryInfo::SetEmpty()
{
    // From here on GetAccessoryData gives null, while _setting keeps its old content until the
    // next Initialize.
    _accessoryData = nullptr;
    UIUtil::SetDisplay(_accessoryIcon, false);
    UIUtil::SetText(_accessoryName, "");
    for (const auto& row : _accessoryParamText)
        row->SetEmpty();
    UIUtil::SetDisplay(_nullEmpty, true);
    for (const auto& area : {_nullLock, _nullInfo, _nullParameter, _nullAbilityList, _nullButton})
        UIUtil::SetDisplay(area, false);
}

void CharaEditAccessoryInfo::Initialize(const Setting& setting)
{
    // Clearing comes first because a null accessory returns early below and has to leave an empty
    // panel behind.
    SetEmpty();
    _setting = setting;
    _accessoryData = setting.Accessory;
    if (!_accessoryData)
        return;
    UIUtil::SetDisplay(_accessoryIcon, true);
    UIUtil::SetDisplay(_nullEmpty, false);
    UIUtil::SetDisplay(_nullInfo, true);
    UIUtil::SetDisplay(_nullParameter, true);
    // Without a record the name and the rows stay as blank as SetEmpty left them, and the ability
    // list stays hidden.
    if (const auto record = GetAccessoryRecord(_accessoryData))
        ShowRecord(record);

    _accessoryIcon->Initialize({.Accessory = _accessoryData,
        .DispParam = AccessoryListItem::DispParam::Rarity,
        .PartyData = setting.PartyData,
        .LocalPartys = setting.LocalPartys,
        .QuestInfo = setting.QuestInfo,
        .IsEdit = setting.Mode == Mode::EquipNext || setting.Mode == Mode::EquipBase});
    _accessoryIcon->OnTap = _accessoryIcon->OnPress = {this, &CharaEditAccessoryInfo::OnTouchIcon};
    // Normal and EquipBase show neither of these two areas.
    UIUtil::SetDisplay(_nullButton, setting.Mode == Mode::EquipNext);
    UIUtil::SetDisplay(_nullLock, setting.Mode == Mode::Dismantle);
    UIUtil::SetDisplay(_iconLockOpen, !_accessoryData->IsLock);
    UIUtil::SetDisplay(_iconLockClose, _accessoryData->IsLock);
}

void CharaEditAccessoryInfo::ShowRecord(const Ref<const MstAccessoryRecord>& record)
{
    UIUtil::SetText(_accessoryName, record->DisplayName);
    size_t row = 0;
    // Rows fill from the top and a value of 0 takes none: with Atk 0 and Def 30, Defense lands in
    // row 0 and the rows after it are hidden.
    for (const auto& [type, value] :
        {std::pair(MstCharaStatusTypeEnum::Attack, record->Atk), {MstCharaStatusTypeEnum::Defense, record->Def}})
        if (value > 0 && row < _accessoryParamText.size())
            _accessoryParamText[row++]->Initialize(type, value);
    for (size_t i = 0; i < _accessoryParamText.size(); ++i)
        UIUtil::SetDisplay(_accessoryParamText[i], i < row); // else its line stays

    const auto elements = GetAbilityElementRecords(record);
    UIUtil::SetDisplay(_nullAbilityList, !elements.empty());
    ShowAbilityElements(_abilityItems, elements, {this, &CharaEditAccessoryInfo::OnTapAbilityItem});
}

void CharaEditAccessoryInfo::OnTouchIcon(AccessoryListItem* cell) const
{
    if (IsReady())
        OnShowInfo(cell->GetAccessoryData());
}

void CharaEditAccessoryInfo::OnTapLockButton() const
{
    if (IsReady())
        OnTapLock(_accessoryData);
}

void CharaEditAccessoryInfo::OnTapAbilityItem() const
{
    // The list is looked up again from the held accessory, so a tap on one row hands over the
    // abilities of the whole accessory.
    if (IsReady())
        OnTapAbility(GetAbilityElementRecords(GetAccessoryRecord(_accessoryData)));
}

} // namespace App
