/*
 * Keeps one record for each thing won and shows the records through an endless grid whose cells
 * are reused while scrolling. The records hold the lasting state: shown, opened, already dropped
 * in, already revealed. A cell is only a view that SetIcon fills from its record, either when the
 * grid asks for it or when a caller changes a record that has a cell. Indices in the public
 * methods are positions after sorting, so they are valid only once one of the Initialize methods
 * has run, and only until the next one.
 */
#include "kit/rewards/TreasureResultList.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <limits>
#include <tuple>
#include <utility>

namespace App
{

HOVRA_COMPONENT(TreasureResultList)

void TreasureResultList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_grid));
    fields.BindOptional(NAMED(_effects));
}

// ---- what it shows

TreasureResultList::IconData TreasureResultList::CreateIconData(const Ref<ItemModel>& item)
{
    const MasterdataAccessor& master = Master();
    IconData icon{.IsFirst = true,
        .TreasureModelId = GetTreasureModelId(item),
        .ItemModel = item,
        .Weapon = Shared::GetWeaponData(QueryContext().User(), GetWeaponIdx(item))};
    const auto type =
        FieldOf(master.Get<MstTreasureModelRecord>().Get(icon.TreasureModelId), &MstTreasureModelRecord::ModelType);
    // These two chest types don't follow the weapon's rarity, so a weapon in one of them is given
    // the chest of its rarity instead. Other items keep their chest.
    const bool hidesRarity = type == MstTreasureModelTypeEnum::Fix01 || type == MstTreasureModelTypeEnum::Cursed01;
    if (hidesRarity && IsWeapon(item))
        icon.TreasureModelId = FieldOf(
            master.Get<MstWeaponRarityRecord>().Get(FieldOf(GetWeaponRecord(item, master), &MstWeaponRecord::RarityId)),
            &MstWeaponRarityRecord::TreasureModelId);
    // Opened makes the cell show the thing itself, and TreasureIn marks its entrance as done.
    // Everything else starts hidden and closed until SetDisplay and one of the opening methods are
    // called for it.
    if (item->Tag == EnumTagType::AddDungeonPickedItem || IsGold(item)
        || item->ItemType == MstItemTypeEnum::WeaponMaterial || item->ItemType == MstItemTypeEnum::SpiritMaterial)
        icon.Display = icon.Opened = icon.TreasureIn = true; // it lay there openly
    return icon;
}

// Compares from left to right: spirit materials (-1), then most things (0), then weapon materials
// (1). Within a group gold leads, then the chest's display order decides, with unknown chests
// last. At the same order weapons come before other things, sorted by id, and of two with the same
// id the new one is first. The sort is stable, so equal entries stay in the order they came in.
void TreasureResultList::SortIcons()
{
    const auto models = Master().Get<MstTreasureModelRecord>();
    const auto orderOf = [&models](const IconData& icon)
    {
        const ItemModel* item = icon.ItemModel;
        const auto type = item ? item->ItemType : MstItemTypeEnum::Invalid;
        const auto model = models.Get(icon.TreasureModelId);
        const bool isWeapon = type == MstItemTypeEnum::Weapon;
        return std::tuple(int(type == MstItemTypeEnum::WeaponMaterial) - int(type == MstItemTypeEnum::SpiritMaterial),
            !IsGold(item), model ? model->DisplayOrder : std::numeric_limits<int32_t>::max(), !isWeapon,
            isWeapon ? item->ItemId : 0, isWeapon && !Shared::IsNew(item));
    };
    std::ranges::stable_sort(_icons, {}, orderOf);
}

// Null items are dropped and the rest is sorted, so an index here needn't match the one in
// itemModels.
void TreasureResultList::Initialize(const List<Ref<ItemModel>>& itemModels, List<int64_t> partyStyleIds)
{
    _icons.clear();
    for (const auto& item : itemModels)
        if (item)
            _icons.push_back(CreateIconData(item));
    SortIcons();
    _partyStyleIds = std::move(partyStyleIds);
    ShowIcons(false);
}

void TreasureResultList::Initialize(const std::map<int64_t, int32_t>& treasureModelIds)
{
    _treasureInteractable = false;
    _icons.clear();
    // Goes from the highest model id down, and a negative count adds nothing: {1: 2, 3: 1} gives
    // the chests 3, 1, 1. They have no item, so SetIcon goes on showing them as chests.
    for (auto model = treasureModelIds.rbegin(); model != treasureModelIds.rend(); ++model)
        _icons.insert(
            _icons.end(), size_t(std::max(model->second, 0)), {.Display = true, .TreasureModelId = model->first});
    ShowIcons(true);
}

void TreasureResultList::InitializeByDungeonItem(const std::map<int64_t, int32_t>& dungeonItemIds)
{
    _treasureInteractable = false;
    _icons.clear();
    for (const auto& [id, count] : dungeonItemIds)
        _icons.push_back({.Display = true,
            .Opened = true,
            .ItemModel = MakeRef<ItemModel>(
                ItemModel{.ItemType = MstItemTypeEnum::DungeonItem, .ItemId = id, .ItemCount = count})});
    SortIcons();
    ShowIcons(true);
}

// ---- its cells

void TreasureResultList::ShowIcons(bool moveTop)
{
    // Drops the listener of an earlier call, or a list that is initialized twice would fill each
    // cell twice.
    _grid->OnUpdateItem().Clear();
    _grid->SetMaxItemCount(int(_icons.size()), moveTop);
    _grid->OnUpdateItem().AddListener({this, &TreasureResultList::OnUpdateItem});
}

// The pointer leads into _icons, so it mustn't be kept across an Initialize.
TreasureResultList::IconData* TreasureResultList::Find(int idx)
{
    return idx >= 0 && size_t(idx) < _icons.size() ? &_icons[size_t(idx)] : nullptr;
}

void TreasureResultList::OnUpdateItem(int index, SceneObject* cell)
{
    IconData* icon = Find(index);
    const Handle<TreasureResultListItem> item = cell->Get<TreasureResultListItem>();
    if (!icon || !item)
        return;
    // A reused cell may still be noted in the record it showed before. If it went from index 0 to
    // 12 and record 0 kept it, a later SetDisplay(0, ...) would draw over number 12.
    for (IconData& other : _icons)
        if (other.Item == item)
            other.Item = nullptr;
    icon->Item = item;
    SetIcon(index, *icon);
}

void TreasureResultList::SetIcon(int idx, IconData& icon)
{
    const Handle<TreasureResultListItem> item = icon.Item;
    // A record that is scrolled out of view has no cell. Its state is already stored and is drawn
    // when the grid next fills a cell for it.
    if (!item)
        return;
    item->OnClickTreasure = {this, &TreasureResultList::OnClickTreasureImpl};
    item->OnClickWeapon = item->OnPressWeapon = {this, &TreasureResultList::OnClickWeaponImpl};
    item->OnClickGoods = {this, &TreasureResultList::OnClickGoodsImpl};
    item->SetIndex(idx);
    item->SetDisplay(icon.Display);
    const ItemModel* model = icon.ItemModel;
    if (!icon.Opened || !model)
        item->SetTreasure(icon.TreasureModelId);
    else if (model->ItemType == MstItemTypeEnum::Weapon)
        ShowWeapon(icon);
    else
        item->SetCommonItem(model->ItemType, model->ItemId, model->ItemCount);
    // The order of the tests matters: a hidden record doesn't use up its entrance, and the
    // exchange lets a shown one drop in only once, however often its cell is filled again. An
    // opened one is marked too, but without the animation.
    if (icon.Display && !std::exchange(icon.TreasureIn, true) && !icon.Opened)
    {
        item->StartTreasureIn();
        for (const Effect& effect : _effects)
            if (!model && effect.TreasureModelId == icon.TreasureModelId)
                item->PlayEffect(effect.Template);
    }
    item->SetTreasureInteractable(_treasureInteractable);
}

void TreasureResultList::ShowWeapon(IconData& icon)
{
    // The dummy is for display only and isn't stored, so GetWeaponData still returns null for this
    // record.
    const auto weapon = icon.Weapon ? icon.Weapon : CreateDummyWeaponData(icon.ItemModel->ItemId, false, 0, 0);
    icon.Item->SetWeapon(weapon, icon.EffectType, Shared::IsNew(icon.ItemModel), icon.IsFirst);
    const int64_t chara = Shared::GetKeyCharaBonusCharaId(icon.ItemModel);
    if (chara >= 1)
    {
        icon.Item->SetKeycharaId(chara, icon.IsFirst);
        // IsFirst covers the reveal itself, and ShowRewardOrDetail a redraw that
        // SetShowRewardFinish asked for. Whichever comes first uses up the one voice line of this
        // list.
        if ((icon.ShowRewardOrDetail || icon.IsFirst) && !_keyCharaEffectVoicePlay)
        {
            _keyCharaEffectVoicePlay = true;
            AudioManager::PlayVoice(CharaId2StyleId(chara, _partyStyleIds), VoiceMap::BundleStyleCue::ItemGet01);
        }
        icon.ShowRewardOrDetail = false;
    }
    // Cleared last, since the opening effect, the character icon and the voice above all read it.
    // Later fills then show the weapon without its reveal.
    icon.IsFirst = false;
}

void TreasureResultList::OnClickTreasureImpl(int idx)
{
    if (IconData* icon = Find(idx))
    {
        // Set before the callback, so that a listener asking GetCloseIndexList no longer finds
        // this chest. The cell itself isn't redrawn here.
        icon->Opened = true;
        OnPressTreasure(idx, icon->ItemModel, icon->Weapon);
    }
}

void TreasureResultList::OnClickWeaponImpl(int idx)
{
    if (const IconData* icon = Find(idx); icon && icon->Opened)
        OnPressWeapon(icon->Weapon);
}

void TreasureResultList::OnClickGoodsImpl(int idx)
{
    if (const IconData* icon = Find(idx); icon && icon->Opened)
        OnPressGoods(icon->ItemModel);
}

// ---- what others do with it

void TreasureResultList::SetDisplay(bool isShown) { UIUtil::SetDisplay(this, isShown); }

// Redraws at once if a cell shows the record. The first time it is shown a closed chest drops in;
// hiding it and showing it again doesn't repeat that.
void TreasureResultList::SetDisplay(int idx, bool isShown)
{
    if (IconData* icon = Find(idx))
    {
        icon->Display = isShown;
        SetIcon(idx, *icon);
    }
}

void TreasureResultList::SetTreasureInteractable(bool isEnabled)
{
    // Kept for cells that are filled later; the loop reaches only those in use now.
    _treasureInteractable = isEnabled;
    for (const IconData& icon : _icons)
        if (icon.Item)
            icon.Item->SetTreasureInteractable(isEnabled);
}

void TreasureResultList::SetOpen(int idx)
{
    if (IconData* icon = Find(idx))
    {
        SetFocus(idx);
        icon->Opened = true;
    }
}

void TreasureResultList::SetForceOpen(int idx)
{
    IconData* icon = Find(idx);
    if (!icon)
        return;
    // With 5 cells in a line, only 0, 5, 10 and so on scroll, so opening one after another moves
    // the list once a line. The max avoids a division by zero.
    if (idx % std::max(_grid->GetLineElementNum(), 1) == 0)
        SetFocus(idx);
    icon->Opened = true;
    SetIcon(idx, *icon);
}

// Marks all records first and refreshes the grid once. A weapon whose cell is filled only later
// still has IsFirst set, so its reveal plays when it is scrolled to.
void TreasureResultList::OpenAll()
{
    for (IconData& icon : _icons)
        icon.Opened = true;
    _grid->ForceUpdateItems();
}

// In ascending order, and hidden chests count as well. An empty list has none closed, so IsOpenAll
// is true for it.
std::vector<int> TreasureResultList::GetCloseIndexList() const
{
    std::vector<int> closed;
    for (size_t i = 0; i < _icons.size(); ++i)
        if (!_icons[i].Opened)
            closed.push_back(int(i));
    return closed;
}

// Only stored: it has to be set before the redraw that reveals the weapon, because ShowWeapon
// passes it on then.
void TreasureResultList::SetOpenEffectType(int idx, OpenEffectType type)
{
    if (IconData* icon = Find(idx))
        icon->EffectType = type;
}

void TreasureResultList::SetShowRewardFinish(int idx)
{
    if (IconData* icon = Find(idx))
        icon->ShowRewardOrDetail = true;
}

Ref<WeaponData> TreasureResultList::GetWeaponData(int idx) const
{
    const IconData* icon = Find(idx);
    return icon ? icon->Weapon : nullptr;
}

// Records without a weapon are skipped, so positions in the result aren't indices of this list.
List<Ref<WeaponData>> TreasureResultList::GetWeaponDataList() const
{
    auto weapons = List<Ref<WeaponData>>::Empty();
    for (const IconData& icon : _icons)
        if (icon.Weapon)
            weapons.push_back(icon.Weapon);
    return weapons;
}

int64_t TreasureResultList::GetKeyCharaBonusCharaId(int idx) const
{
    const IconData* icon = Find(idx);
    return icon ? Shared::GetKeyCharaBonusCharaId(icon->ItemModel) : 0;
}

bool TreasureResultList::IsNew(int idx) const
{
    const IconData* icon = Find(idx);
    return icon && Shared::IsNew(icon->ItemModel);
}

// If several coats belong to the character, the first in party order wins.
int64_t TreasureResultList::CharaId2StyleId(int64_t charaId, const List<int64_t>& partyStyleIds)
{
    const auto styles = Master().Get<MstPlayerStyleRecord>();
    for (const int64_t id : partyStyleIds)
        if (const auto style = styles.Get(id); style && style->CharaId == charaId)
            return id;
    return 0;
}

} // namespace App
