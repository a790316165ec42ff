/*
 * Presents the feather ability at the start of an escape battle. Initialize looks up the ability,
 * the step reached and the favoured spirit, fills in the icons and texts, and then starts InOut,
 * which plays the banner. When something needed is missing, the object destroys itself without
 * showing anything. _hold lives as long as this component, so each way out has to end in Destroy.
 */
#include "battle/productions/cutins/EscapeBattleStart.hpp"

#include "audio/AudioManager.hpp"
#include "core/SkippableWaitForSeconds.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "records/master/ability.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EscapeBattleStart)

void EscapeBattleStart::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_cutinAnimation, _text, _boostIcons, _spiritRoot, _spiritBonusIcon));
}

void EscapeBattleStart::Initialize(const MstEscapeRecord* escapeRecord,
    const MstEscapeDungeonSetRecord* escapeDungeonSetRecord, const ClientPartyData* partyData,
    const Abilities& systemAbilityList)
{
    const auto events = Hub<EscapeEvents>();
    const int64_t eventId = FieldOf(escapeRecord, &MstEscapeRecord::Id),
                  dungeonId = FieldOf(escapeDungeonSetRecord, &MstEscapeDungeonSetRecord::DungeonId);
    const auto feather = events->GetEscapeDungeonFeatherAbility(eventId, dungeonId);
    // This comes before anything is filled in: without a feather ability, a party or a system
    // ability there is nothing to announce.
    if (!feather || !partyData || systemAbilityList.empty())
        return GetSceneObject()->Destroy();

    const int64_t step = events->GetEscapeDungeonSpeedBonusStep(eventId, dungeonId, false);
    // The first icons light up, one for each step: with step 2 and four icons, 0 and 1 are on, 2
    // and 3 off. A step beyond the number of icons just lights them all.
    for (size_t i = 0; i < _boostIcons.size(); ++i)
        _boostIcons[i]->Initialize(int64_t(i) < step ? EscapeBootsType::On : EscapeBootsType::Off);
    const auto bonus = GetEscapeSpiritBonusFirst(escapeRecord, Master());
    UIUtil::SetDisplay(_spiritRoot, bonus && IsSpiritAlong(bonus->SpiritId, *partyData));
    _spiritBonusIcon->Initialize(EscapeBootsType::On);

    // Only the first system ability is searched, for the element that belongs to the feather's
    // ability. Its record supplies the text.
    const auto& elements = systemAbilityList.front().AbilityElementDatas;
    const auto element = std::ranges::find(elements, feather->Id, &AbilityElementData::AbilityId);
    if (element == elements.end())
        return GetSceneObject()->Destroy();
    for (const auto& text : _text)
        UIUtil::SetText(text, GetFullText(element->GetAbilityElementRecord()));
    Run(InOut());
}

bool EscapeBattleStart::IsSpiritAlong(int64_t spiritId, const ClientPartyData& party)
{
    // The id must be positive, or a bonus without a spirit would match a spirit whose id is zero
    // as well.
    const auto isMeant = [spiritId](const SpiritData* spirit)
    { return spirit && spiritId > 0 && spirit->SpiritId == spiritId; };
    // The main spirit counts, and so does a blessing spirit on any unit; empty places in the party
    // are passed over.
    return isMeant(party.MainSpirit)
        || std::ranges::any_of(
            party.Units, [&](const auto& place) { return place.second && isMeant(place.second->BlessingSpirit); });
}

Routine EscapeBattleStart::InOut()
{
    constexpr float Reading = 0.5f; // seconds
    AudioManager::PlaySe(SeMap::BundleCue::Se_WallDefense_BattleStart);
    UIUtil::SetDisplay(_cutinAnimation, true);
    co_yield UIUtil::WaitForPlayAnimation(_cutinAnimation, "In");
    // Nobody waits for this clip: it runs while the reading time passes, which the player may cut
    // short.
    UIUtil::Restart(_cutinAnimation, "Default");
    co_yield SkippableWaitForSeconds(Reading);
    co_yield UIUtil::WaitForPlayAnimation(_cutinAnimation, "Out");
    GetSceneObject()->Destroy();
}

} // namespace App
