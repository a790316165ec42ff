/*
 * Picks who may stand on the shore and keeps the last one between sessions by style ID. On
 * loading, that ID becomes an index into GetStyleIds, the same list that the base class gets.
 */
#include "shore/RecoHomeCharacter.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "hub/HubBase.hpp"
#include "hub/session/TemporaryData.hpp"
#include "records/user/chara.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RecoHomeCharacter)

std::vector<int64_t> RecoHomeCharacter::GetStyleIds()
{
    const auto& master = Master();
    std::vector<int64_t> ids;
    for (const auto& style : Hub()->User().PlayerStyles)
        if (IsJoined(style) && !IsHero(GetChara(master, style->StyleId)))
            ids.push_back(style->StyleId);
    return ids;
}

void RecoHomeCharacter::LoadRecollectionPrefs()
{
    // With IDs 11, 25 and 40 in the list and 25 saved, the index is 1. If the saved ID is not
    // found, the index stays as it was.
    const auto ids = GetStyleIds();
    const auto last = std::ranges::find(ids, AppPrefs::GetRecollectionLastHomeStyleId());
    if (last != ids.end())
        Hub<TemporaryData>()->ClientTemporaryData.LastHomeTalkStyleIndex = int(last - ids.begin());
}

void RecoHomeCharacter::UpdateRecoSave() const
{
    AppPrefs::SetRecollectionLastHomeStyleId(GetCurrentStyleId());
    AppPrefs::Save();
}

void RecoHomeCharacter::WhenDestroyed()
{
    UpdateRecoSave();
    HomeCharacter::WhenDestroyed();
}

} // namespace App
