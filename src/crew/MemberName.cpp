/*
 * Asks for a character's name under the given user and takes the default hero name from the master
 * data when that is empty.
 */
#include "crew/MemberName.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/chara.hpp"

namespace App
{

std::string GetMemberName(int64_t charaId, int64_t userId)
{
    const std::string name = Hub<Belongings>()->GetCharacterName(charaId, userId);
    return name.empty() ? GetDefaultHeroName(Master().Get<MstCharaRecord>()) : name;
}

} // namespace App
