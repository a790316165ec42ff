#pragma once

namespace App
{

// Where a party is made up.
enum class PartyEditMode
{
    Edit,
    Dungeon, // on a run
    EditFiveMain // for events in which the guest's place is one like the others
};

} // namespace App
