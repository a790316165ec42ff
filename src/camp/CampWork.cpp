/*
 * Holds what the camp offers at each position and finds the actors standing there. CampOffers is
 * filled once in its constructor and then answers lookups; CampWork adds the actors and the
 * present target. An unknown position gives an empty or default answer, not an error.
 */
#include "camp/CampWork.hpp"

#include <algorithm>

namespace App
{

using Position = MstCampFieldPositionEnum;

CampOffers::CampOffers(const CalcCampDrama::Result& dramas, int64_t cookingId)
{
    // An entry is made with its first scene, so a position with an empty scene list gets none.
    for (const auto& [position, scenes] : dramas.PosToDramaScenes)
        for (const auto& scene : scenes)
            _posToDramaSceneDetails[position].push_back({.DramaSceneId = scene->DramaSceneId});
    // Assigned, not appended: a dish replaces whatever scenes were listed for Mythos.
    if (cookingId > 0)
        _posToDramaSceneDetails[Position::Mythos] = {{.CookingId = cookingId}};
}

const CampOffers::Details& CampOffers::GetDetails(Position position) const
{
    // Static, so that the returned reference stays valid when nothing is found.
    static const Details none;
    const auto found = _posToDramaSceneDetails.find(position);
    return found == _posToDramaSceneDetails.end() ? none : found->second;
}

CampOffers::DramaSceneDetailData CampOffers::GetOffer(Position position) const
{
    const Details& details = GetDetails(position);
    return details.empty() ? DramaSceneDetailData() : details.front();
}

std::vector<Position> CampOffers::GetOfferingPositions() const
{
    std::vector<Position> positions;
    for (const auto& [position, details] : _posToDramaSceneDetails)
        if (!details.empty())
            positions.push_back(position);
    return positions;
}

std::vector<Position> CampOffers::GetPositionsOf(int64_t dramaSceneId) const
{
    std::vector<Position> positions;
    for (const auto& [position, details] : _posToDramaSceneDetails)
        if (std::ranges::count(details, dramaSceneId, &DramaSceneDetailData::DramaSceneId) > 0)
            positions.push_back(position);
    return positions;
}

bool CampOffers::IsOffered(int64_t dramaSceneId) const
{
    // Looks at the first offer of each position only. With 11 and 12 at one position, 12 is not
    // offered here, though GetPositionsOf finds it.
    return std::ranges::any_of(
        GetOfferingPositions(), [&](Position position) { return GetOffer(position).DramaSceneId == dramaSceneId; });
}

Position CampOffers::GetNeighbour(Position position, bool isRight) const
{
    // upper_bound needs ascending positions, so this relies on the order in which
    // GetOfferingPositions lists them. Taking the position out first keeps the step left from
    // landing on itself. With 1, 3 and 5, going right from 5 wraps to 1 and going left from 1
    // wraps to 5.
    auto others = GetOfferingPositions();
    std::erase(others, position);
    if (others.empty())
        return position;
    const auto next = std::ranges::upper_bound(others, position);
    if (isRight)
        return next == others.end() ? others.front() : *next;
    return next == others.begin() ? others.back() : *std::prev(next);
}

// ---- who is there

Handle<CampCharaActor> CampWork::GetCharaActor(Position position) const
{
    const auto found = std::ranges::find_if(
        CharaActors, [position](const auto& actor) { return actor && actor->GetFieldPos() == position; });
    return found == CharaActors.end() ? nullptr : *found;
}

Handle<CampBaseActor> CampWork::GetActor(Position position) const
{
    // Characters are looked up before the object, so a character wins if both share a position.
    if (const auto chara = GetCharaActor(position))
        return chara;
    return ObjectActor && ObjectActor->GetFieldPos() == position ? ObjectActor : nullptr;
}

bool CampWork::IsActorSetupFinished() const
{
    // Empty slots count as finished, and ObjectActor is not asked.
    return std::ranges::all_of(CharaActors, [](const auto& actor) { return !actor || actor->IsSetupFinished(); });
}

// TargetFieldPos is kept; the two ids are what is reset.
void CampWork::ClearTarget() { TargetDramaSceneId = TargetCookingId = 0; }

} // namespace App
