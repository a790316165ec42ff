#include "server/game/GemHistory.hpp"

#include "data/rules/item/Possession.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/user/item.hpp"

#include <algorithm>

namespace Server
{

namespace
{

constexpr size_t KeptLines = 100;

struct Reason
{
    std::string_view PathStart, English, Japanese;
};
constexpr Reason Reasons[] = {
    {"api/gacha/", "Lost Property", "遺失物係"},
    {"api/stamina/", "A deep Breath", "深呼吸"},
    {"api/shop/", "Things for things", "物と物"},
    {"api/purchase/", "Bought", "購入"},
    {"api/present/", "Out of the present box", "贈り物の箱"},
    {"api/mission/", "A chore done", "雑用のお礼"},
    {"api/home/", "From somebody at home", "うちの人から"},
    {"api/Quest/", "Found below", "下で拾得"},
    {"", "The harbour", "港"},
};

int64_t Gain(const ServerAccount& before, const ServerAccount& after, MstBasicItemIdEnum gem)
{
    const auto held = [gem](const ServerAccount& account)
    { return GetPossession(account.UserData, MstItemTypeEnum::BasicItem, int64_t(gem)); };
    return held(after) - held(before);
}

} // namespace

void NoteGems(const ServerAccount& before, ServerAccount& after, std::string_view path, bool isJapanese, Time now)
{
    const int64_t paid = Gain(before, after, MstBasicItemIdEnum::PayGem);
    const int64_t free = Gain(before, after, MstBasicItemIdEnum::FreeGem);
    if (!paid && !free)
        return;
    const auto reason =
        std::ranges::find_if(Reasons, [path](const Reason& r) { return path.starts_with(r.PathStart); });
    auto& history = after.GemHistory;
    history.push_back(MakeRef<GemHistoryData>(GemHistoryData{.HistoryDateTime = now,
        .IsUse = paid + free < 0,
        .Message = std::string(isJapanese ? reason->Japanese : reason->English),
        .PayCount = std::abs(paid),
        .FreeCount = std::abs(free)}));
    if (history.size() > KeptLines)
        history.erase(history.begin());
}

} // namespace Server
