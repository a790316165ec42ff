/*
 * Fills one place of another player's party, either with a style's face, icons and stars or with
 * the empty mark. Initialize can be called again on the same cell, since it sets each of the three
 * display states on every call.
 */
#include "kit/events/RankingDetailPartyListItem.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "kit/events/RankingTab.hpp"
#include "records/master/battle.hpp"
#include "records/master/player_style.hpp"
#include "records/user/party.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// RankingTab has its methods inline in its header and is registered here as well.
HOVRA_COMPONENT(RankingDetailPartyListItem)
HOVRA_COMPONENT(RankingTab)

void RankingDetailPartyListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_empty, _parameters, _face, _attributionIcon, _weaponTypeIcon, _rarity));
}

void RankingDetailPartyListItem::Initialize(const Setting& setting)
{
    const auto& master = Master();
    const auto& unit = setting.UnitData;
    // No unit, a StyleId of 0 and an id without a record all end as a null style, so the one test
    // below covers them.
    const auto style = unit && unit->StyleId > 0 ? master.Get<MstPlayerStyleRecord>().Get(unit->StyleId) : nullptr;
    // This comes before the early return, so that a face still loading for the previous unit can't
    // arrive in a cell that is now empty.
    _loadInfo.Cancel();
    UIUtil::SetDisplay(_empty, !style);
    UIUtil::SetDisplay(_face->GetSceneObject(), bool(style));
    UIUtil::SetDisplay(_parameters, bool(style));
    if (!style)
        return;
    SpriteManager::SetStyleFace(_face, unit->StyleId, _loadInfo);
    _attributionIcon->Initialize(FieldOf(GetMagicAttribution(style, master), &MstMagicAttributionRecord::Attribution));
    _weaponTypeIcon->Initialize(style->WeaponCategoryId);
    _rarity->Initialize(unit->RarityId, unit->RarityId);
}

} // namespace App
