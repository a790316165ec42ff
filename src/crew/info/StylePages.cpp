/*
 * Makes up the units that the character information shows for styles, whether the player holds
 * them or not. MakeStylePage builds one unit from one style; MakeStylePages calls it for the style
 * to open with and again for those in the list.
 */
#include "crew/info/StylePages.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/chara/CalcCharaLv.hpp"
#include "data/user/Clone.hpp"
#include "hub/style/Styles.hpp"
#include "records/master/chara.hpp"

#include <set>

namespace App
{

CharacterInformation::ChangeSetting MakeStylePage(const Ref<PlayerStyleData>& style, CharacterInformation::Mode mode)
{
    const auto& master = Master();
    const int64_t charaId = FieldOf(GetChara(master, style->StyleId), &MstCharaRecord::Id);
    const auto held = Hub<Styles>()->GetCharaDataByStyleId(style->StyleId);
    // Without a held character one is made up at level 1, whose NextExp is the need for level 2.
    // The character and the style are clones, so that changes to this unit stay out of the
    // player's data.
    const auto unit = MakeRef<ClientPartyUnitData>(ClientPartyUnitData{.Position = MstPartyUnitPositionEnum::Max,
        .UserId = Hub()->GetUserId(),
        .Chara = held ? Clone(held)
                      : MakeRef<CharaData>(CharaData{
                            .CharaId = charaId, .Lv = 1, .NextExp = CalcCharaLv::GetNeedExp(master, charaId, 2)}),
        .Status = MakeRef<CharaStatusData>(),
        .Style = Clone(style),
        .Weapon = MakeRef<WeaponData>(),
        .Accessory = MakeRef<AccessoryData>(),
        .BlessingSpirit = MakeRef<SpiritData>(),
        .ProtectionMainSpirit = MakeRef<SpiritData>()});
    unit->UpdateSkillData();
    return {.Mode = mode, .Unit = unit};
}

CharacterInformation::Setting MakeStylePages(
    const Ref<PlayerStyleData>& style, const List<Ref<PlayerStyleData>>& list, CharacterInformation::Mode mode)
{
    CharacterInformation::Setting setting;
    static_cast<CharacterInformation::ChangeSetting&>(setting) = MakeStylePage(style, mode);
    std::set<int64_t> ids; // a coat that was given back stands there twice when it can be ordered again
    // Ids of 0 or less are left out, and the first of equal ones counts: 5, 0, 7, 5 gives pages
    // for 5 and 7.
    for (const auto& other : list)
        if (other->StyleId > 0 && ids.insert(other->StyleId).second)
            setting.ChangeSettingList.push_back(MakeStylePage(other, mode));
    return setting;
}

} // namespace App
