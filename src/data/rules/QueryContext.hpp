#pragma once
#include "base/Format.hpp"
#include "base/Time.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/IRand.hpp"
#include "data/rules/PlayerView.hpp"
#include "records/master/message_ids_names.hpp"

#include <optional>
#include <string>

namespace Shared
{

// What rules and queries read besides the row at hand. By itself it is the client's present; the server, a test, or
// whoever asks about another moment, says what differs. A query that needs the design data alone takes those: this
// converts to them.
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

} // namespace Shared
