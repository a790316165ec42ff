/*
 * Builds a row of icons, tinted by whether a rarity is reached, for styles, weapons, spirits and
 * accessories. The overloads work out a current and a highest rarity and pass them to the
 * Initialize that takes two numbers. That one destroys the old icons, makes one for each possible
 * rarity, asks IsRarityOff for its tint and lays out the grid.
 */
#include "kit/marks/RarityIconList.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/spirit/CalcSpiritDismantle.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "records/master/item.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RarityIcon)
HOVRA_COMPONENT(RarityIconList)

void RarityIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_icon));
    // A scene may leave the colours out; the disabled one then stays at its default,
    // Colour::Of(0).
    fields.BindOptional(NAMED(_enableColor, _disableColor));
}

void RarityIcon::Initialize(bool enable) { UIUtil::SetColor(_icon, enable ? _enableColor : _disableColor); }

void RarityIconList::Initialize(int64_t rarityNum, int64_t rarityMax)
{
    // Comes before the range test, so numbers below 1 also remove the icons of the last call.
    Clear();
    const bool isShown = rarityNum >= 1 && rarityMax >= 1;
    UIUtil::SetDisplay(_gridLayout, isShown);
    for (int i = 0; isShown && i < rarityMax; ++i)
    {
        _iconList.push_back(Instantiate<RarityIcon>(_icon, _gridLayout->GetSceneObject()));
        _iconList.back()->Initialize(!IsRarityOff(i, rarityNum, rarityMax));
    }
    // Runs once all the icons are in the grid, as it has to place the whole row.
    if (isShown)
        _gridLayout->SetLayout();
}

void RarityIconList::InitializeStyle(int64_t styleId, int64_t rarityBreakCnt)
{
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    // For an unknown style nothing is cleared: the icons of the last call stay.
    if (style)
        Initialize(CalcRarityId(style->InitRarityId, rarityBreakCnt), GetMaxRarity(style, Master()));
}

void RarityIconList::Initialize(const PlayerStyleData* style)
{
    const auto record = style ? Master().Get<MstPlayerStyleRecord>().Get(style->StyleId) : nullptr;
    Initialize(FieldOf(GetRarityRecord(Master(), style), &MstPlayerRarityRecord::Id), GetMaxRarity(record, Master()));
}

void RarityIconList::Initialize(const WeaponData* weapon)
{
    const int64_t rarity = GetRarity(weapon, Master());
    // The same number twice means that a weapon has no dimmed icons.
    Initialize(rarity, rarity);
}

void RarityIconList::Initialize(const SpiritData* spirit)
{
    // Without a record the earlier icons are left as they are, unlike a rarity below 1, which
    // clears them.
    if (GetSpiritRecord(spirit))
        Initialize(CalcRarity(spirit, Master()), GetMaxRarityId(spirit));
}

void RarityIconList::Initialize(const AccessoryData* accessory)
{
    const int64_t rarity = FieldOf(GetAccessoryRecord(accessory), &MstAccessoryRecord::RarityId);
    Initialize(rarity, rarity);
}

void RarityIconList::Clear()
{
    for (const Handle<RarityIcon>& icon : _iconList)
        if (icon)
            icon->GetSceneObject()->Destroy();
    _iconList.clear();
}

bool RarityIconList::IsRarityOff(int index, int64_t rarityNum, int64_t rarityMax) const
{
    // Keeps the lit icons on the side where the grid begins. For 3 of 5, a grid from the left
    // turns off indices 3 and 4, one from the right turns off 0 and 1.
    return _gridLayout->StartsRight() ? index < rarityMax - rarityNum : index >= rarityNum;
}

} // namespace App
