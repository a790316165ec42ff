#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/drama_stage_names.hpp"
#include "records/master/item_names.hpp"

#include <string>

namespace App
{

std::string GetAppPath(const MasterTable<MstMovieFileRecord>& table, int64_t movieId); // to play
std::string GetSnsPath(const MasterTable<MstMovieFileRecord>& table, int64_t movieId); // to share
std::string AddExt(std::string path, std::string_view extension); // unless there is one
// The picture of the album that shows this film.
Ref<const MstStillRecord> GetStillRecord(const MstMovieFileRecord* movie, const MasterdataAccessor& master);

} // namespace App
