/*
 * Shows whether the party can camp in a dungeon and whether it can cook there, which needs a camp
 * and enough hands.
 */
#include "quest/detail/QuestDetailMainStory.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/dungeon/MstDungeonRecordExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/SceneFields.hpp"
#include "hub/camp/Camps.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "records/master/chara.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(QuestDetailMainStory)

void QuestDetailMainStory::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_campOk, _campNg, _nullCooking, _cookingOk, _cookingNg));
}

void QuestDetailMainStory::Initialize(const MstDungeonRecord* dungeon, const ClientPartyData* party,
    const Ref<ClientPartyUnitData>& extraUnit, int64_t worldLayerId)
{
    // Without a dungeon or a party both camp marks are hidden; otherwise exactly one is shown.
    const bool isKnown = dungeon && party, canCamp = isKnown && !IsRestrictCamp(dungeon);
    UIUtil::SetDisplay(_campOk, canCamp);
    UIUtil::SetDisplay(_campNg, isKnown && !canCamp);
    UIUtil::SetDisplay(_nullCooking, isKnown && !Hub<Camps>()->GetHavingFoodDatas(worldLayerId).empty());
    // canCamp comes first because it also proves that party isn't null before it is dereferenced.
    const bool canCook = canCamp && CanCook(*party, extraUnit);
    UIUtil::SetDisplay(_cookingOk, canCook);
    // Unlike the camp mark, this one is also shown when dungeon or party is missing.
    UIUtil::SetDisplay(_cookingNg, !canCook);
}

// It takes two, and the hero doesn't count when there are no more.
bool QuestDetailMainStory::CanCook(const ClientPartyData& party, const Ref<ClientPartyUnitData>& extraUnit)
{
    size_t cooks = 0;
    bool hasHero = false;
    const auto add = [&](const ClientPartyUnitData& unit)
    {
        const auto chara = unit.Chara ? Master().Get<MstCharaRecord>().Get(unit.Chara->CharaId) : nullptr;
        cooks += chara ? 1 : 0;
        hasHero |= IsHero(chara);
    };
    // Members whose style can't be edited now don't count; those without a style do. The extra
    // unit below is added without this test.
    for (const auto& [position, unit] : party.Units)
        if (unit && (!unit->Style || IsPartyEditable(unit->Style)))
            add(*unit);
    if (extraUnit)
        add(*extraUnit);
    // The hero and one other make two and can't cook; two others can, and so can the hero with
    // two.
    return cooks > 2 || (cooks == 2 && !hasHero);
}

} // namespace App
