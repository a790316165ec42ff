#pragma once
#include "records/user/user_data.hpp"

namespace Shared
{

// Folds what a response carries into the player's data. A list that it doesn't carry stays; a record with the keys of a
// held one takes its place, a new one goes to the end. With `overwrite` each list becomes the one carried. Throws for a
// record or a list that is missing, and then nothing has changed. The merged data shares its records with `update`.
void MergeUserData(UserData& user, const UserData& update, bool overwrite = false);

// Drops the weapons, accessories and spirits that the server has marked as deleted.
void DeleteUserDataRecord(UserData& user);

} // namespace Shared
