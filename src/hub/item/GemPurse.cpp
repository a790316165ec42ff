/*
 * Works out what a spend leaves: 30 free and 50 paid gems less 40 become 0 and 40, or 30 and 10
 * without canFree.
 */
#include "hub/item/GemPurse.hpp"

#include "hub/item/Belongings.hpp"

namespace App
{

GemPurse GemPurse::Held()
{
    const auto [free, paid] = Hub<Belongings>()->GetGemCount(0);
    return {free, paid};
}

GemPurse GemPurse::After(int64_t useGem, bool canFree) const
{
    if (!canFree)
        return {Free, Paid - useGem};
    if (useGem < Free)
        return {Free - useGem, Paid};
    return {0, Paid + Free - useGem};
}

} // namespace App
