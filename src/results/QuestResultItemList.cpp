/*
 * Lists what a quest or a gacha has brought and opens its chests one after another. PlayIn must
 * come before PlayStart: it stores the setting, merges the items into the list to be shown and
 * fills the counters. PlayStart then opens the chests, stopping to present notable weapons, and
 * waits on _isWaiting until Leave clears it. During that wait a press on a weapon opens its
 * window. The Tell methods put together what can be shared.
 */
#include "results/QuestResultItemList.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/user/ItemSubParams.hpp"
#include "dialogs/OpenWindow.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/HubBase.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "sns/SnsManager.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <array>
#include <iterator>
#include <utility>

namespace App
{

HOVRA_COMPONENT(QuestResultItemList)

namespace
{

bool IsTold(const ItemModel* item) // by another part of the result
{
    // The item is dereferenced at once, so callers test for null first.
    switch (item->Tag)
    {
    case EnumTagType::QuestClear:
    case EnumTagType::StarMission1:
    case EnumTagType::StarMission2:
    case EnumTagType::StarMission3: return true;
    default:
        // Gold is a BasicItem and is dropped here as well; GetShownItems adds it again from the
        // separate gold number.
        return item->ItemType == MstItemTypeEnum::BasicItem || IsExp(item)
            || IsEventItem(item, MstEventTypeEnum::StoryTour);
    }
}

int64_t CountOf(const List<Ref<ItemModel>>& items, MstItemTypeEnum type, int64_t id)
{
    int64_t count = 0;
    // Stacks are summed: 3 and 2 of the same id give 5. Items told elsewhere do not count.
    for (const auto& item : items)
        if (item && item->ItemType == type && item->ItemId == id && !IsTold(item))
            count += item->ItemCount;
    return count;
}

constexpr std::array SpiritMaterials{MstSpiritMaterialTypeEnum::Small, MstSpiritMaterialTypeEnum::Normal,
    MstSpiritMaterialTypeEnum::Large, MstSpiritMaterialTypeEnum::ExLarge};
// The order must match the labels in ShowCounts, which pairs the two arrays by index.
constexpr std::array WeaponMaterials{
    MstWeaponMaterialEnum::Blue, MstWeaponMaterialEnum::Red, MstWeaponMaterialEnum::Green};

List<int64_t> GetCharaIds(const QuestResultData& result)
{
    auto charaIds = List<int64_t>::Empty();
    for (const int64_t styleId : result.UsedStyleIds)
        charaIds.push_back(CharaOf(styleId));
    return charaIds;
}

List<int64_t> GetBonusCharaIds(const List<Ref<ItemModel>>& items) // whose presence brought a weapon
{
    auto charaIds = List<int64_t>::Empty();
    // Null items and other kinds give 0 and fall out. A character who brought several weapons is
    // listed once, at the place of the first.
    for (const auto& item : items)
        if (const int64_t charaId =
                item && item->ItemType == MstItemTypeEnum::Weapon ? GetKeyCharaBonusCharaId(item) : 0;
            charaId > 0 && std::ranges::find(charaIds, charaId) == charaIds.end())
            charaIds.push_back(charaId);
    return charaIds;
}

} // namespace

List<Ref<ItemModel>> QuestResultItemList::Setting::GetItemModels() const
{
    // A gacha uses its own list even if a quest result is set; with neither, the list is empty.
    return IsGacha ? ItemModels : QuestResult ? QuestResult->GetItemModels() : List<Ref<ItemModel>>::Empty();
}

void QuestResultItemList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_screenBackButton, _okButton, _itemListAnim, _goldListAnim, _buttonListAnim, _addGoldNum,
        _addSpiritMaterialNum, _addWeaponMaterialBlueNum, _addWeaponMaterialRedNum, _addWeaponMaterialGreenNum,
        _objTitle, _captureButton, _keyCharaCutinRoot, _treasureResultList, _weaponReward, _keyCharaCutin,
        _weaponInformation, _accessoryInformation, _spiritInformation, _uses, _noRoom));
}

void QuestResultItemList::WhenCreated()
{
    for (const auto& button : {_screenBackButton, _okButton})
        UIUtil::AddListener(button, {this, &QuestResultItemList::Leave});
    SnsManager::ShareFrom(_captureButton, this, {this, &QuestResultItemList::TellQuest});
    _treasureResultList->OnPressWeapon = {this, &QuestResultItemList::OnPressWeapon};
    _treasureResultList->OnPressGoods = {this, &QuestResultItemList::OnPressGoods};
    // These stay hidden until they are needed: the buttons until PlayStart has opened the chests.
    UIUtil::SetDisplay(_weaponReward, false);
    UIUtil::SetDisplay(_screenBackButton, false);
    UIUtil::SetDisplay(_buttonListAnim, false);
}

// ---- what it lists

List<Ref<ItemModel>> QuestResultItemList::GetShownItems(const List<Ref<ItemModel>>& items, int64_t gold)
{
    using enum MstItemTypeEnum;
    auto shown = List<Ref<ItemModel>>::Empty();
    // Materials are left out here because they come back below as one entry per kind; copying them
    // too would list them twice.
    std::ranges::copy_if(items, std::back_inserter(shown), [](const auto& item)
        { return item && item->ItemType != SpiritMaterial && item->ItemType != WeaponMaterial && !IsTold(item); });
    const auto add = [&shown](MstItemTypeEnum type, int64_t id, int64_t count, EnumTagType tag = EnumTagType::None)
    {
        // A count of 0 makes no entry, so kinds that were not found take up no chest.
        if (count > 0)
            shown.push_back(
                MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = id, .ItemCount = count, .Tag = tag}));
    };
    add(BasicItem, int64_t(MstBasicItemIdEnum::Gold), gold);
    // Small stacks of 3 and 4 become a single entry of 7. The kinds appear in the order of the
    // array.
    for (const auto id : SpiritMaterials)
        add(SpiritMaterial, int64_t(id), CountOf(items, SpiritMaterial, int64_t(id)));
    // The merged entry carries the dismantle tag whatever tags its stacks had.
    for (const auto id : WeaponMaterials)
        add(WeaponMaterial, int64_t(id), CountOf(items, WeaponMaterial, int64_t(id)),
            EnumTagType::AutoDismantleAddItem);
    return shown;
}

List<int64_t> QuestResultItemList::UsedStyleIds() const
{
    return _setting.QuestResult ? _setting.QuestResult->UsedStyleIds : List<int64_t>();
}

void QuestResultItemList::PlayIn(Setting setting)
{
    _setting = std::move(setting);
    // The chests, the counters and the no-room note are all fed from this one merged list, so they
    // agree with each other.
    const auto items = GetShownItems(_setting.GetItemModels(), _setting.GetGold());
    UIUtil::SetDisplay(_objTitle, _setting.DispTitle);
    // The button leads to TellQuest, which dereferences QuestResult, so it must stay hidden when
    // there is none. A gacha or a quest id of 0 hides it too.
    UIUtil::SetDisplay(_captureButton, !_setting.IsGacha && _setting.QuestResult && _setting.QuestResult->QuestId);
    UIUtil::SetDisplay(_noRoom, std::ranges::any_of(items, IsInPresentBox));
    ShowCounts(items);
    _treasureResultList->Initialize(items, UsedStyleIds());
    for (const int chest : _treasureResultList->GetCloseIndexList())
        _treasureResultList->SetDisplay(chest, true);
    UIUtil::Restart(_itemListAnim, "Default");
    UIUtil::Restart(_goldListAnim, "Default");
}

void QuestResultItemList::ShowCounts(const List<Ref<ItemModel>>& items)
{
    const auto show = [](Label* label, int64_t count) { UIUtil::SetText(label, StringExtensions::WithComma(count)); };
    show(_addGoldNum, _setting.GetGold());
    int64_t food = 0;
    // Adds up pieces, not their worth: 7 small and 2 large ones show 9.
    for (const auto id : SpiritMaterials)
        food += CountOf(items, MstItemTypeEnum::SpiritMaterial, int64_t(id));
    show(_addSpiritMaterialNum, food);
    const std::array labels{_addWeaponMaterialBlueNum, _addWeaponMaterialRedNum, _addWeaponMaterialGreenNum};
    // Each label takes the material at its own index in WeaponMaterials.
    for (size_t i = 0; i < labels.size(); ++i)
        show(labels[i], CountOf(items, MstItemTypeEnum::WeaponMaterial, int64_t(WeaponMaterials[i])));
}

// ---- chests open

Routine QuestResultItemList::PlayStart()
{
    if (!_setting.IsValid())
        co_return;
    // Chests start to open only when the list has finished coming in.
    co_yield UIUtil::WaitForNormalizedTime(_itemListAnim, "Default");
    if (!_treasureResultList->IsOpenAll())
    {
        co_yield Seconds{0.4f};
        co_yield OpenAll();
    }
    _treasureResultList->SetFocus(0);
    UIUtil::SetDisplay(_buttonListAnim, true);
    UIUtil::Restart(_buttonListAnim, "Default");
    // The back button appears only now, so a tap cannot leave the list while chests are still
    // opening.
    UIUtil::SetDisplay(_screenBackButton, true);
    _isWaiting = true;
    // Leave clears the flag, and the routine ends on the next frame it runs.
    while (_isWaiting)
        co_yield Frame{};
}

bool QuestResultItemList::CheckNeedJudgement(const Judged& weapon, bool useSkipTicket)
{
    // Decides whether a weapon gets its own presentation. Rarity 1 needs to be new; 2 also passes
    // with a bonus, 3 also with a good grade, but a skip ticket cancels both of these extra
    // reasons. So a known bonus weapon of rarity 2 is presented after a played quest and not after
    // a skipped one. From 4 on it is always presented.
    switch (weapon.RarityId)
    {
    case 0: return false;
    case 1: return weapon.IsNew;
    case 2: return weapon.IsNew || (weapon.IsBonus && !useSkipTicket);
    case 3: return weapon.IsNew || (!useSkipTicket && (weapon.IsBonus || weapon.IsGoodGrade));
    default: return true;
    }
}

Routine QuestResultItemList::OpenAll()
{
    constexpr int64_t OpenEffectRarityBorder = 3;
    constexpr int64_t GoodGradeBorder = 2;
    for (const int chest : _treasureResultList->GetCloseIndexList())
    {
        const auto weapon = _treasureResultList->GetWeaponData(chest);
        // A chest without a weapon gets rarity 0, and so neither shine nor presentation.
        const int64_t rarity =
            !weapon ? 0 : FieldOf(Master().Get<MstWeaponRecord>().Get(weapon->WeaponId), &MstWeaponRecord::RarityId);
        const Judged judged{.RarityId = rarity,
            .IsNew = _treasureResultList->IsNew(chest),
            .IsBonus = _treasureResultList->GetKeyCharaBonusCharaId(chest) > 0,
            .IsGoodGrade = weapon && weapon->Grade >= GoodGradeBorder};
        // The effect is chosen before either branch opens the chest, so that it is in place by
        // then.
        if (rarity >= OpenEffectRarityBorder)
            _treasureResultList->SetOpenEffectType(chest, TreasureResultList::OpenEffectType::Shine);
        if (weapon && CheckNeedJudgement(judged, _setting.IsSkip))
            co_yield Present(chest, weapon);
        else
        {
            // Ordinary chests follow each other quickly: ten of them take about 0.4 seconds.
            _treasureResultList->SetForceOpen(chest);
            co_yield Seconds{0.04f};
        }
    }
}

Routine QuestResultItemList::Present(int index, Ref<WeaponData> weapon)
{
    const int64_t chara = _treasureResultList->GetKeyCharaBonusCharaId(index);
    // Style 0 means there is nobody to show, and the cut-in is left out.
    const int64_t style = chara < 1 ? 0 : TreasureResultList::CharaId2StyleId(chara, UsedStyleIds());
    if (style)
        _treasureResultList->SetShowRewardFinish(index);
    _treasureResultList->SetForceOpen(index); // also when the one who brought it has stayed at home
    if (style)
    {
        const auto cutin = Instantiate<WeaponRewardCutIn>(_keyCharaCutin, _keyCharaCutinRoot);
        co_yield cutin->Play(_setting.QuestResult->WorldLayerId, style);
        // The handle is tested again because the object may have gone while its animation was
        // awaited.
        if (cutin)
            cutin->GetSceneObject()->Destroy();
    }
    // The bonus mark depends on the character alone, so it is set even when no cut-in was played.
    co_yield _weaponReward->Play({.Weapon = weapon,
        .IsNew = _treasureResultList->IsNew(index),
        .IsKeycharaBonus = chara > 0,
        .IsSkip = _setting.IsSkip,
        .SnsData = TellWeapon(weapon->WeaponId)});
}

// ---- afterwards

void QuestResultItemList::Leave()
{
    // Both the OK and the back button end up here. Once the flag is cleared, weapon presses are
    // ignored too.
    _isWaiting = false;
    UIUtil::SetDisplay(_screenBackButton, false);
}

void QuestResultItemList::OnPressWeapon(const Ref<WeaponData>& weapon)
{
    if (!_isWaiting || !weapon)
        return;
    // One window is made on the first press and used again for later ones, hence it is set active
    // each time.
    if (!_weaponInfo)
        _weaponInfo = Instantiate<WeaponInformation>(_weaponInformation, _setting.UIRoot);
    _weaponInfo->GetSceneObject()->SetActive(true);
    _weaponInfo->SetSortOrder(_setting.UIRoot->Get<Canvas>()->Order + 2); // its background lies one below
    _weaponInfo->OnClose = {this, [this](bool) { _weaponInfo->Dismiss(false); }};
    // The ids of the weapons in the result are handed over as the change list, the pressed one
    // included.
    List<int64_t> others;
    for (const auto& other : _treasureResultList->GetWeaponDataList())
        others.push_back(other->UniqueIdx);
    _weaponInfo->Initialize({.Mode = WeaponInformation::Mode::Dungeon,
        .Weapon = weapon,
        .ChangeList = others,
        .Tell = {this, &QuestResultItemList::TellWeapon}});
}

// Gear is shown closely, the newest piece of that kind; of other goods a line tells what they are for.
void QuestResultItemList::OnPressGoods(const Ref<ItemModel>& item)
{
    const UserData& user = Hub()->User();
    const auto newest = [&item](const auto& pieces, auto id)
    {
        // Searches from the back, so the last matching piece in the user's list is taken as the
        // newest. The pointer is unwrapped by hand because a member pointer cannot be applied to
        // the Ref itself.
        const auto found = std::find_if(
            pieces.rbegin(), pieces.rend(), [&](const auto& piece) { return piece.operator->()->*id == item->ItemId; });
        return found != pieces.rend() ? *found : nullptr;
    };
    if (!IsIdle())
        return;
    if (item->ItemType == MstItemTypeEnum::Accessory)
    {
        // Without a matching piece the press does nothing. The Ref is captured by value, since the
        // routine can outlive this call.
        if (const auto accessory = newest(user.Accessorys, &AccessoryData::AccessoryId))
            Do({this, [this, accessory] { return ShowAccessory(accessory); }});
    }
    else if (item->ItemType == MstItemTypeEnum::Spirit)
    {
        if (const auto spirit = newest(user.Spirits, &SpiritData::SpiritId))
            Do({this, [this, spirit] { return ShowSpirit(spirit); }});
    }
    else
        SimpleInformation::Tell(_uses->Tell(item), 3);
}

Routine QuestResultItemList::ShowAccessory(Ref<AccessoryData> accessory)
{
    // Unlike the weapon window, a new one is made for each press, two above the canvas of the UI
    // root.
    const auto window = Instantiate<AccessoryInformation>(_accessoryInformation);
    window->SetSortOrder(_setting.UIRoot->Get<Canvas>()->Order + 2);
    window->Initialize({.Accessory = accessory, .Mode = AccessoryInformation::Mode::Restrict});
    co_yield WaitForWindow(_setting.UIRoot->Get<Canvas>(), window);
}

Routine QuestResultItemList::ShowSpirit(Ref<SpiritData> spirit)
{
    // Works as ShowAccessory does, but in the dungeon mode of its own window.
    const auto window = Instantiate<SpiritInformation>(_spiritInformation);
    window->SetSortOrder(_setting.UIRoot->Get<Canvas>()->Order + 2);
    window->Initialize({.Spirit = spirit, .Mode = SpiritInformation::Mode::Dungeon});
    co_yield WaitForWindow(_setting.UIRoot->Get<Canvas>(), window);
}

// ---- what others are told of it

SnsContents::Data QuestResultItemList::TellQuest() const
{
    // Needs a quest result; PlayIn keeps the capture button hidden without one.
    const QuestResultData& result = *_setting.QuestResult;
    const auto bonusCharaIds = GetBonusCharaIds(_setting.GetItemModels());
    // A skipped quest is told by the number of tickets used, without the party or the stars.
    if (_setting.IsSkip)
        return SnsContents::GetDungeonUseSkipTicket(
            result.WorldLayerId, result.QuestId, bonusCharaIds, _setting.UseSkipTicketNum);
    const auto* dungeon = result.GetElementResultDungeonData();
    // Without dungeon data the three-star flag is simply false.
    return SnsContents::GetDungeonClear(result.WorldLayerId, result.QuestId, GetCharaIds(result), bonusCharaIds,
        dungeon && dungeon->CurrentStarMission == MstDungeonStarEnum::Star3);
}

SnsContents::Data QuestResultItemList::TellWeapon(int64_t weaponId) const
{
    // Empty for a gacha or without a result, as there is then no layer or quest to name. Present
    // also calls this for gacha weapons, so the test has to come before the result is read.
    return _setting.IsGacha || !_setting.QuestResult
        ? SnsContents::Data()
        : SnsContents::GetDungeonResultRareWeapon(
              _setting.QuestResult->WorldLayerId, _setting.QuestResult->QuestId, weaponId);
}

} // namespace App
