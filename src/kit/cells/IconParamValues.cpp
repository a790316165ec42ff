// The value below the picture: what a list is sorted by.
#include "core/util/StringExtensions.hpp"
#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/common/MstEventTypeEnumExtensions.hpp"
#include "data/rules/drama/CalcDramaUnlock.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/party/CharacterParameter.hpp"
#include "kit/cells/CommonIconParam.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "records/user/chara.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

using StringExtensions::WithComma;
using Key = SortParam::Type;

namespace
{

// Text such as "2/5": the levels added so far, over the limit from the records usable now. Records
// with an id below 1 are skipped. If several remain, the last one in the list decides the limit,
// and with none it is 0.
std::string CountAddedLevels(const SpiritData* spirit)
{
    int64_t most = 0;
    for (const auto& usable :
        GetCurrentUsableRecordList(Master().Get<MstSpiritAddMaxLvMaterialUsableRecord>(), QueryContext().Now()))
        if (usable->Id >= 1)
            most = usable->UsableMaxNum;
    return Format("{0}/{1}", {spirit->AddMaxLvCount, most});
}

} // namespace

int64_t CountCampStories(const PlayerStyleData* style, const PartyEditQuestInfo* quest)
{
    const auto stories = Hub<StoryProgress>();
    const int64_t charaId = GetCharaID(style);
    const auto count = [&](MstQuestDifficultyEnum difficulty, int64_t layerId)
    {
        // A layer id below 1 has no chapter to look up, so the count is asked for with chapter 0.
        const int64_t chapterId = layerId >= 1 ? GetChapterId(Master().Get<MstDramaChapterRecord>(), layerId) : 0;
        return stories->GetUnreadBondDramaSceneNum(difficulty, chapterId, charaId);
    };
    // Inside a camp quest only that quest's own layer counts, with difficulty Origin. A quest that
    // isn't a camp, or has no record, falls through to the sum below.
    if (quest && IsCamp(quest->EventType) && quest->QuestRecord)
        return count(MstQuestDifficultyEnum::Origin,
            FieldOf(GetWorldLayerRecord(quest->QuestRecord, Master()), &MstWorldLayerRecord::Id));
    // Elsewhere the reached layers are added up with difficulty Invalid: three layers with 2, 0
    // and 1 unread scenes give 3. Ids below 1 are skipped here, so chapter 0 is never asked for on
    // this path.
    int64_t sum = 0;
    for (const int64_t layerId : Hub<StoryMaps>()->GetReachedWorldLayer(false))
        if (layerId >= 1)
            sum += count(MstQuestDifficultyEnum::Invalid, layerId);
    return sum;
}

// Clears all four widgets that can hold a value, since they share one place and the setters below
// turn on one at most. The frame _nullDispParam is left alone: the Show methods switch it on, and
// the setters switch it off for a value they don't handle.
void CommonIconParam::HideParam()
{
    UIUtil::SetDisplay(_paramText, false);
    UIUtil::SetDisplay(_lvText, false);
    UIUtil::SetDisplay(_limitBreakIconList, false);
    UIUtil::SetDisplay(_rarityStarList, false);
}

void CommonIconParam::ShowParam(const Text& text)
{
    UIUtil::SetDisplay(_nullDispParam, true);
    UIUtil::SetDisplay(_paramText, true);
    UIUtil::SetText(_paramText, text);
}

void CommonIconParam::ShowLevel(const Text& text)
{
    UIUtil::SetDisplay(_nullDispParam, true);
    UIUtil::SetDisplay(_lvText, true);
    UIUtil::SetText(_lvText, text);
}

// The list is optional in a cell. The test comes before the frame is switched on, so a cell
// without the list doesn't get a frame opened for nothing.
void CommonIconParam::ShowLimitBreak(const LimitBreakSetting& setting)
{
    if (!_limitBreakIconList)
        return;
    UIUtil::SetDisplay(_nullDispParam, true);
    UIUtil::SetDisplay(_limitBreakIconList, true);
    _limitBreakIconList->Initialize(setting);
}

// The template's body stands in this source file, so calls from another one would not link unless
// the type were also instantiated here. T can be whatever _rarityStarList->Initialize accepts as
// its single argument.
template <class T>
void CommonIconParam::ShowStars(const T& item)
{
    if (!_rarityStarList)
        return;
    UIUtil::SetDisplay(_nullDispParam, true);
    UIUtil::SetDisplay(_rarityStarList, true);
    _rarityStarList->Initialize(item);
}

// Hiding comes before the test for a style, so a cell that is reused never keeps the former value.
// The other setters follow the same order. Without a style the frame stays as it was.
void CommonIconParam::SetParamStyle(Key type)
{
    HideParam();
    const PlayerStyleData* style = _setting.StyleItemSetting.StyleData;
    if (!style)
        return;
    const int64_t charaId = GetCharaID(style);
    // A lambda, so that the character's parameters are worked out only for the keys that read
    // them. Sorting by level or name doesn't pay for it in each cell.
    const auto status = [&] { return CharacterParameter(charaId, style->StyleId, -1, -1, -1).GetStatusParam(); };
    using enum MstCharaStatusTypeEnum;
    // The enum opened above supplies the status names and shares some of them with the sort keys,
    // hence the Key:: prefix on the cases: Key::Attack is the sort order, Attack the status that
    // is read. Hit points, attack, defence and might get thousands separators, the other numbers
    // don't.
    switch (type)
    {
    case Key::Lv: return ShowLevel(GetCharaLevelText(style));
    case Key::Rarity: return ShowStars(style);
    case Key::Hp: return ShowParam(WithComma(status().GetParam(MaxHitPoint)));
    case Key::Attack: return ShowParam(WithComma(status().GetParam(Attack)));
    case Key::Defense: return ShowParam(WithComma(status().GetParam(Defense)));
    case Key::Might: return ShowParam(WithComma(status().Might()));
    case Key::Agility: return ShowParam(std::to_string(status().GetParam(Agility)));
    case Key::Accuracy: return ShowParam(std::to_string(status().Accuracy()));
    case Key::Evasion: return ShowParam(std::to_string(status().Evasion()));
    case Key::Bond: return ShowParam(std::to_string(Hub<Bonds>()->GetCharaTotalBondPoint(charaId)));
    case Key::AlphabeticalOrder: return ShowParam(GetDisplayName(Master().Get<MstCharaRecord>().Get(charaId)));
    case Key::PanelPoint: return ShowParam(std::to_string(AbilityPanelUtil::GetRemainPoint(style->StyleId)) + "pt");
    // The quest in the settings decides the scope: the same character can show a smaller number in
    // a camp quest than in a list opened elsewhere.
    case Key::Camp: return ShowParam(std::to_string(CountCampStories(style, _setting.QuestInfo)));
    default: UIUtil::SetDisplay(_nullDispParam, false);
    }
}

void CommonIconParam::SetParamWeapon(WeaponListItem::DispParam param)
{
    HideParam();
    const Ref<WeaponData>& weapon = _setting.WeaponItemSetting.Weapon;
    if (!weapon)
        return;
    using enum WeaponListItem::DispParam;
    switch (param)
    {
    // Upgrades done over the current maximum, for example "+3/10".
    case Level: return ShowLevel(Format("+{0}/{1}", {weapon->UpgradeCnt, GetCurrentMaxLevel(weapon, Master())}));
    case Attack: return ShowParam(WithComma(GetAttack(weapon, Master())));
    case Rarity: return ShowStars(weapon);
    case LimitBreak: return ShowLimitBreak({.Mode = LimitBreakSetting::Mode::Weapon, .Weapon = weapon});
    default: UIUtil::SetDisplay(_nullDispParam, false);
    }
}

// Both read the same spirit from the settings. The flag changes just the source of the status
// values; level, limit break, added levels and stars come out alike.
void CommonIconParam::SetParamSpirit(SpiritListItem::DispParam param) { ShowSpiritParam(param, false); }
void CommonIconParam::SetParamProtectionSpirit(SpiritListItem::DispParam param) { ShowSpiritParam(param, true); }

void CommonIconParam::ShowSpiritParam(SpiritListItem::DispParam param, bool isProtection)
{
    HideParam();
    // Kept in the settings before the test for a spirit, so the choice is remembered even when
    // there is nothing to show yet.
    _setting.SpiritItemSetting.DispParam = param;
    const Ref<SpiritData>& spirit = _setting.SpiritItemSetting.Spirit;
    if (!spirit)
        return;
    // As the party's own spirit it shows what it gives as protection, otherwise its own status
    // value. The status enum is spelled out in the calls because Attack, Defense and others are
    // also names of the display enum opened below.
    const auto showStatus = [&](MstCharaStatusTypeEnum type)
    {
        ShowParam(std::to_string(
            isProtection ? GetProtectionValue(spirit, Master(), type) : GetStatusValue(spirit, Master(), type)));
    };
    using enum SpiritListItem::DispParam;
    switch (param)
    {
    case Level: return ShowLevel(Format("Lv.{0}/{1}", {spirit->Lv, GetCurrentMaxLevel(spirit, Master())}));
    case LimitBreak: return ShowLimitBreak({.Mode = LimitBreakSetting::Mode::Spirit, .Spirit = spirit});
    case AddMaxLv: return ShowLevel(CountAddedLevels(spirit));
    case Rarity: return ShowStars(spirit);
    case Hp: return showStatus(MstCharaStatusTypeEnum::MaxHitPoint);
    // Attack and Defense of a spirit are read from Strength and Vitality. That is why GetDispParam
    // below sends both Key::Attack and Key::Strength here.
    case Attack: return showStatus(MstCharaStatusTypeEnum::Strength);
    case Defense: return showStatus(MstCharaStatusTypeEnum::Vitality);
    case Agility: return showStatus(MstCharaStatusTypeEnum::Agility);
    case Accuracy: return showStatus(MstCharaStatusTypeEnum::Accuracy);
    case Evasion: return showStatus(MstCharaStatusTypeEnum::Evasion);
    default: UIUtil::SetDisplay(_nullDispParam, false);
    }
}

void CommonIconParam::SetParamAccessory(AccessoryListItem::DispParam param)
{
    HideParam();
    const Ref<AccessoryData>& accessory = _setting.AccessoryItemSetting.Accessory;
    if (!accessory)
        return;
    using enum AccessoryListItem::DispParam;
    switch (param)
    {
    case Attack: return ShowParam(std::to_string(GetAttack(accessory)));
    case Defense: return ShowParam(std::to_string(GetDefense(accessory)));
    case Rarity: return ShowStars(accessory);
    default: UIUtil::SetDisplay(_nullDispParam, false);
    }
}

void CommonIconParam::SetParamMagicStone(
    MagicStoneListItem::DispParam param, int64_t rarityId, int64_t selectNum, int64_t equipNum)
{
    HideParam();
    using enum MagicStoneListItem::DispParam;
    // Has to come before the test for a stone, as the given rarity is enough by itself: rarityId 4
    // calls Initialize(4, 4) even with no stone set. With the default of 0 the stars are taken
    // from the stone further down.
    if (param == Rarity && rarityId >= 1 && _rarityStarList) // also of a stone that nobody knows yet
    {
        UIUtil::SetDisplay(_nullDispParam, true);
        UIUtil::SetDisplay(_rarityStarList, true);
        return _rarityStarList->Initialize(rarityId, rarityId);
    }
    const Ref<MagicStoneData>& stone = _setting.MagicStoneItemSetting.MagicStone;
    if (!stone)
        return;
    // What is still free: of 10 stones with 3 selected and 2 set on weapons, 5 are left. Nothing
    // is clamped, so the caller has to keep the two numbers within the count.
    const std::string left = std::to_string(stone->Count - selectNum - equipNum);
    switch (param)
    {
    case Rarity: return ShowStars(stone);
    case RemainNum: return ShowParam(left);
    // The same number as RemainNum, but in red as soon as one is selected: the example above gives
    // a red 5, and with selectNum 0 it would be a plain 8.
    case SelectNum: return ShowParam(selectNum > 0 ? "<color=red>" + left + "</color>" : left);
    default: UIUtil::SetDisplay(_nullDispParam, false);
    }
}

// ---- which value belongs to what a list is sorted by

WeaponListItem::DispParam CommonIconParam::Setting::WeaponSetting::GetDispParam(const SortParam* sortParam)
{
    using enum WeaponListItem::DispParam;
    // No sort order counts as Lv, here and in the three functions below. For a weapon that ends in
    // the default, as does any key without a case of its own.
    switch (sortParam ? sortParam->SortType : Key::Lv)
    {
    case Key::Hp: return Hp;
    case Key::Attack: return Attack;
    case Key::Defense: return Defense;
    case Key::LimitBreak: return LimitBreak;
    default: return Level;
    }
}

SpiritListItem::DispParam CommonIconParam::Setting::SpiritSetting::GetDispParam(const SortParam* sortParam)
{
    using enum SpiritListItem::DispParam;
    // Two keys may lead to one value: Strength gives Attack, for which ShowSpiritParam then reads
    // the Strength status. Keys that say nothing about a spirit, such as Bond, fall back to the
    // level.
    switch (sortParam ? sortParam->SortType : Key::Lv)
    {
    case Key::Hp: return Hp;
    case Key::Rarity: return Rarity;
    case Key::Attack:
    case Key::Strength: return Attack;
    case Key::Defense:
    case Key::Vitality: return Defense;
    case Key::LimitBreak: return LimitBreak;
    case Key::AddMaxLv: return AddMaxLv;
    case Key::Agility: return Agility;
    case Key::Accuracy: return Accuracy;
    case Key::Evasion: return Evasion;
    default: return Level;
    }
}

AccessoryListItem::DispParam CommonIconParam::Setting::AccessorySetting::GetDispParam(const SortParam* sortParam)
{
    using enum AccessoryListItem::DispParam;
    // An accessory has no level among these values, so Lv, and with it a missing sort order, ends
    // at the stars.
    switch (sortParam ? sortParam->SortType : Key::Lv)
    {
    case Key::Attack:
    case Key::Strength: return Attack;
    case Key::Defense:
    case Key::Vitality: return Defense;
    default: return Rarity;
    }
}

MagicStoneListItem::DispParam CommonIconParam::Setting::MagicStoneSetting::GetDispParam(const SortParam* sortParam)
{
    using enum MagicStoneListItem::DispParam;
    // Here the default is the number left, so the keys that should show stars have to be listed,
    // Lv among them. Without that case a missing sort order would show a number instead. A new
    // sort key also gets the number unless it is added to this list.
    switch (sortParam ? sortParam->SortType : Key::Lv)
    {
    case Key::Lv:
    case Key::Index:
    case Key::Rarity:
    case Key::Attack:
    case Key::Defense:
    case Key::Strength:
    case Key::Vitality: return Rarity;
    default: return SelectNum;
    }
}

} // namespace App
