/*
 * Answers what a style's rarity is and which master rows hang on it: the present rarity of a held
 * style, the highest one among its star rows, its growth rows and its default image, and also
 * which style the hero begins with. The functions stand apart from each other and keep no state.
 * Without a style they give 0 or an empty list.
 */
#include "data/rules/style/StyleRarity.hpp"

#include "records/Lookups.hpp"
#include "records/master/chara.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"

#include <algorithm>

namespace Shared
{

int64_t CalcRarityId(const MasterTable<MstPlayerStyleRecord>& table, const PlayerStyleData* style)
{
    // A style whose id has no master row counts as none, whatever rarity it holds. Otherwise 3 at
    // the start and 2 breaks give 5.
    if (!style || !table.Get(style->StyleId))
        return 0;
    return CalcRarityId(style->InitRarityWhenAcquisition, style->RarityBreakCnt);
}

int64_t GetDefaultHeroStyle(const MasterdataAccessor& master)
{
    // The first match in the table's order wins.
    for (const MstPlayerStyleRecord& style : master.Get<MstPlayerStyleRecord>())
    {
        if (style.DefaultMember <= 0)
            continue;
        // Despite the name this gives the character's row, which may be missing.
        const auto chara = GetCharaId(&style, master);
        if (chara && chara->CharaType == MstCharaTypeEnum::Hero)
            return style.Id;
    }
    return 0;
}

int64_t GetMaxRarity(const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    // Stays 0 for a style without rows.
    int64_t rarity = 0;
    if (style)
        for (const MstStarOfFateSetRecord& row : master.Get<MstStarOfFateSetRecord>().Each(style->StarOfFateSetId))
            rarity = std::max(rarity, row.RarityId);
    return rarity;
}

List<Ref<const MstPlayerRarityGrowthRecord>> GetRarityGrowthRecordList(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    if (!style)
        return List<Ref<const MstPlayerRarityGrowthRecord>>::Empty();
    return master.Get<MstPlayerRarityGrowthRecord>().GetSet(style->RarityGrowthId);
}

int64_t GetDefaultImageId(const MstPlayerStyleRecord* style, const MasterdataAccessor& master, int64_t rarityId)
{
    if (style)
        for (const MstPlayerImageRecord& image : master.Get<MstPlayerImageRecord>())
            if (image.StyleId == style->Id && image.RarityId == rarityId && image.DefaultFlag > 0)
                return image.Id;
    return 0;
}

} // namespace Shared
