/*
 * Checks the keys by which lists are sorted and the criteria by which they are filtered. For
 * sorting, names come from messages or from custom names that copies of a SortParam share. For
 * filtering, GetDefaultParam collects the choices a mode offers, GetFilterType lists its criteria,
 * and the remaining functions compare, merge and trim the parameters a user has set.
 */
#include "data/queries/lists/FilterParamExtensions.hpp"
#include "data/queries/lists/SortValue.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/text.hpp"
#include "records/master/weapon.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using SortKey = SortParam::Type;
using Criterion = FilterParam::FilterType;

TEST(SortParam, NamesItsKeys)
{
    // GetDispName takes no accessor, so its messages have to go into the shared instance. The Camp
    // name is put together from both rows.
    Put<MstMessageRecord>(MasterdataAccessor::Instance(),
        {{.MsgType = MstMessageTypeEnum::Unread, .Ja = "New"}, {.MsgType = MstMessageTypeEnum::Camp, .Ja = " camp"}});
    SortParam param;
    EXPECT_EQ(param.GetDispName(SortKey::Camp), "New camp");
    EXPECT_EQ(param.GetDispName(SortKey::Max), "");
    SortParam copy = param;
    copy.Ascending = true;
    copy.SetCustomSortParamName(SortKey::Index, "Oldest");
    // Max is only the end of the keys, so a name given to it is dropped.
    copy.SetCustomSortParamName(SortKey::Max, "nothing");
    EXPECT_EQ(param.GetDispName(SortKey::Index), "Oldest") << "copies share their names";
    EXPECT_EQ(param.GetDispName(SortKey::Max), "");
    // The direction counts as a change, but custom names don't: param has one by now and still
    // equals a fresh SortParam.
    EXPECT_TRUE(param.IsChange(copy));
    EXPECT_FALSE(param.IsChange({}));

    EXPECT_EQ(SortParam::GetSortTypes(SortMode::Album).size(), 2U);
    EXPECT_EQ(SortParam::GetSortTypes(SortMode::Album)[1], SortKey::AlphabeticalOrder);
    EXPECT_TRUE(SortParam::GetSortTypes(SortMode::None).empty());
    EXPECT_TRUE(SortParam(SortKey::Evasion).IsCharacterParameter());
    EXPECT_FALSE(SortParam(SortKey::Lv).IsCharacterParameter());
}

TEST(FilterParam, OffersWhatAListCanTellApart)
{
    MasterdataAccessor master;
    Put<MstAttributionParamRecord>(master,
        {{.Id = 1, .Attribution = MstAttributionEnum::Fire}, {.Id = 10, .Attribution = MstAttributionEnum::Slash}});
    // Rarity 0 is a row like the other but isn't offered as a choice.
    Put<MstWeaponRarityRecord>(master, {{.Id = 0}, {.Id = 3}});
    const auto get = [&](FilterMode mode) { return GetDefaultParam(mode, std::vector<int64_t>{1000}, master); };

    using enum MstAttributionEnum;
    // Weapons can also be without an element, spirits can't. Slash is offered for neither.
    EXPECT_EQ(get(FilterMode::Weapon)->AttributionList, (std::vector{None, Fire}));
    EXPECT_EQ(get(FilterMode::Spirit)->AttributionList, (std::vector{Fire}));
    EXPECT_EQ(get(FilterMode::Weapon)->RarityList, (std::vector<int64_t>{3}));
    EXPECT_EQ(get(FilterMode::Accessory)->StatusParamList,
        (std::vector{MstCharaStatusTypeEnum::Attack, MstCharaStatusTypeEnum::Defense}));
    EXPECT_TRUE(get(FilterMode::MagicStone)->StatusAilmentList.empty());
    EXPECT_FALSE(get(FilterMode::Weapon)->IsEdit);
    EXPECT_TRUE(get(FilterMode::UpgradeWeapon)->IsEdit);
    EXPECT_TRUE(get(FilterMode::None)->IsEventBonus && !get(FilterMode::None)->RoleList.empty());

    // None and Max are no real lists and have no criteria. A criterion added to a mode has to be
    // counted here too.
    const std::pair<FilterMode, size_t> counts[] = {{FilterMode::None, 0}, {FilterMode::Character, 10},
        {FilterMode::AbilityPanelCharacter, 11}, {FilterMode::Weapon, 8}, {FilterMode::UpgradeWeapon, 9},
        {FilterMode::LimitBreakWeapon, 10}, {FilterMode::EditWeapon, 7}, {FilterMode::Spirit, 9},
        {FilterMode::EvolutionSpirit, 10}, {FilterMode::LimitBreakSpirit, 11}, {FilterMode::Max, 0}};
    for (const auto& [mode, count] : counts)
        EXPECT_EQ(GetFilterType(mode).size(), count) << int(mode);
    EXPECT_EQ(GetFilterType(FilterMode::Weapon)[0], Criterion::WorldLayer);
}

TEST(FilterParam, IsPutTogetherAndCompared)
{
    FilterParam one, other;
    one.RarityList = {3, 4};
    other.RarityList = {4, 3};
    one.IsEdit = other.IsEdit = true;
    EXPECT_FALSE(IsChange(&one, &other)) << "in another order";
    other.RarityList.push_back(5);
    EXPECT_TRUE(IsChange(&one, &other));
    // A missing parameter counts as one with nothing set, so it differs from a filled one but not
    // from an empty one.
    EXPECT_TRUE(IsChange(&one, nullptr));

    const FilterParam nothing;
    EXPECT_FALSE(IsChange(&nothing, nullptr));
    // The first parameter is changed, and only by what the second one sets. An unset IsEdit
    // doesn't switch it off.
    UpdateFilterParam(&one, &nothing);
    EXPECT_TRUE(one.IsEdit && one.RarityList.size() == 2) << "what the other one leaves open stays";
    UpdateFilterParam(&one, &other);
    // Three and not five: the second list isn't just added to the first.
    EXPECT_EQ(one.RarityList.size(), 3U);
    // Takes away what the mode has no use for, here IsEdit, and leaves the rarities alone.
    ClearIgnoreParam(&one, FilterMode::MagicStone);
    EXPECT_FALSE(one.IsEdit);
    EXPECT_EQ(one.RarityList.size(), 3U);
}
