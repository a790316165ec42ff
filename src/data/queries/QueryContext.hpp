#pragma once
#include "base/Format.hpp"
#include "base/Time.hpp"
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/PlayerView.hpp"
#include "data/rules/common/IRand.hpp"

#include <optional>
#include <string>

namespace App
{

// What queries read besides the row at hand. By itself it is the client's present; a test, or whoever asks about
// another moment, sets what differs. A query that needs the design data alone takes those: this converts to them.
struct QueryContext
{
    QueryContext() : QueryContext(MasterdataAccessor::Instance()) {}
    QueryContext(const MasterdataAccessor& master) : Master(master), Player(CurrentPlayer) {}
    operator const MasterdataAccessor&() const { return Master; }

    const MasterdataAccessor& Master;
    const PlayerView* Player;
    std::optional<Time> FixedTime; // of the server, in the player's time zone

    Time Now() const;
    bool IsWithinPeriod(
        Time start, Time end) const; // without the end; two bounds that stand for "no limit" hold always
    std::string Message(MstMessageTypeEnum id, std::initializer_list<FormatArgument> arguments = {}) const;
    const UserData* User() const { return Player->User(); }

    static inline const PlayerView NoPlayer;
    static inline const PlayerView* CurrentPlayer = &NoPlayer;
};

// A field of a row that may be missing, which then reads as zero or empty.
template <class Row, class T, class V>
V FieldOf(const Row& row, V T::* field)
{
    const T* given = row;
    return given ? given->*field : V();
}

} // namespace App
