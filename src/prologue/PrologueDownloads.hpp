// What a step of the prologue needs and the device lacks.
#pragma once
#include "core/App.hpp"
#include "engine/Reply.hpp"
#include "records/master/tutorial_names.hpp"

namespace App::PrologueDownloads
{

// Looks for it, and asks. False when the player doesn't want it, or there is no room.
Reply<bool> Check(Ref<const MstPrologueStepParamRecord> step);
Routine FetchMovie(int64_t movieId); // before everything else that the check has found
Routine FetchAll();

} // namespace App::PrologueDownloads
