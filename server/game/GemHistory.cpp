/*
 * Keeps a player's log of Pearls spent and received, and reads it back. NoteGems compares the
 * account before a command with the account after it, adds what the command took, and writes at
 * most two lines, one for use and one for gain, named after the request path. TellGemHistory hands
 * out copies of those lines in the language of the asking command.
 */
#include "server/game/GemHistory.hpp"

#include "data/rules/item/Possession.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/user/item.hpp"
#include "server/game/Words.hpp"

#include <algorithm>

namespace Server
{

namespace
{

constexpr size_t KeptLines = 100;

struct Reason
{
    std::string_view PathStart;
    Words Name;
    bool IsCounter = false; // takes Pearls, too
};
// The first match wins, so the empty path, which fits everything, has to stay last. Thanks to it
// the search in NoteGems can't end without a reason.
constexpr Reason Reasons[] = {
    {"api/gacha/", {"Lost Property", "遺失物係"}, true},
    {"api/stamina/", {"A deep Breath", "深呼吸"}, true},
    {"api/shop/", {"In the shop", "店での取引"}, true},
    {"api/purchase/", {"Bought", "購入"}},
    {"api/present/", {"Out of the gift box", "贈り物箱"}},
    {"api/mission/", {"A chore done", "用事のお礼"}},
    {"api/home/", {"From somebody at home", "うちの人から"}},
    {"api/Quest/", {"Found below", "下で拾得"}},
    {"", {"The harbour", "港"}},
};
constexpr Words GotUp{"Got up again", "もう一度立ち上がる"}; // all that Pearls are for elsewhere

int64_t Gain(const ServerAccount& before, const ServerAccount& after, MstBasicItemIdEnum gem)
{
    const auto held = [gem](const ServerAccount& account)
    { return GetPossession(account.UserData, MstItemTypeEnum::BasicItem, int64_t(gem)); };
    return held(after) - held(before);
}

} // namespace

void NoteGems(const ServerAccount& before, Command& command, std::string_view path)
{
    const auto reason =
        std::ranges::find_if(Reasons, [path](const Reason& r) { return path.starts_with(r.PathStart); });
    const auto note = [&](bool isUse, int64_t paid, int64_t free)
    {
        if (!paid && !free)
            return;
        auto& history = command.Account->GemHistory;
        history.push_back(MakeRef<GemHistoryData>(GemHistoryData{.HistoryDateTime = command.Now(),
            .IsUse = isUse,
            .Message = (isUse && !reason->IsCounter ? GotUp : reason->Name).In(command.Game.Language()),
            .PayCount = paid,
            .FreeCount = free}));
        if (history.size() > KeptLines)
            history.erase(history.begin());
    };
    const int64_t paid = command.TakenItems[MstBasicItemIdEnum::PayGem],
                  free = command.TakenItems[MstBasicItemIdEnum::FreeGem];
    note(true, paid, free);
    // The balances show only the difference, so what was taken is added back. With 300 before, 100
    // taken and 250 after, the gain is -50 + 100 = 50.
    note(false, Gain(before, *command.Account, MstBasicItemIdEnum::PayGem) + paid,
        Gain(before, *command.Account, MstBasicItemIdEnum::FreeGem) + free);
}

List<Ref<GemHistoryData>> TellGemHistory(const Command& command)
{
    auto told = List<Ref<GemHistoryData>>::Empty();
    for (const auto& line : command.Account->GemHistory)
    {
        const auto& copy = told.emplace_back(MakeRef<GemHistoryData>(*line));
        const auto tell = [&](const Words& name)
        {
            // The stored message is compared, not the copy, so a name that was just translated
            // isn't matched again by a later one.
            if (name.Is(line->Message))
                copy->Message = name.In(command.Game.Language());
        };
        tell(GotUp);
        for (const Reason& reason : Reasons)
            tell(reason.Name);
    }
    std::ranges::reverse(told);
    return told;
}

} // namespace Server
