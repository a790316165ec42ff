/*
 * Sums the level bonuses of the newest words by their running number: with a count of 5 and 2
 * added, rows 4 and 5 count. Adding more than the count gives 0.
 */
#include "data/rules/chara/WordLevels.hpp"

#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "records/master/keyword.hpp"

namespace Shared
{

int32_t AddMaxLevel(const MasterTable<MstKeywordCharaLvRecord>& table, int32_t count, int32_t addedCount)
{
    int32_t levels = 0;
    if (count >= addedCount)
        for (int32_t k = count - addedCount + 1; k <= count; ++k)
            levels +=
                FieldOf(FindBy(table, &MstKeywordCharaLvRecord::KeywordCount, k), &MstKeywordCharaLvRecord::AddLevel);
    return levels;
}

} // namespace Shared
