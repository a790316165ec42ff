/*
 * Finds a film's paths and its album picture; AddExt completes paths stored without an extension.
 */
#include "data/queries/audio/MstMovieFileRecordExtensions.hpp"

#include "data/rules/QueryContext.hpp"
#include "records/master/drama_stage.hpp"
#include "records/master/item.hpp"

namespace App
{

std::string GetAppPath(const MasterTable<MstMovieFileRecord>& table, int64_t movieId)
{
    return AddExt(FieldOf(table.Get(movieId), &MstMovieFileRecord::AppPath), ".usm");
}

std::string GetSnsPath(const MasterTable<MstMovieFileRecord>& table, int64_t movieId)
{
    return AddExt(FieldOf(table.Get(movieId), &MstMovieFileRecord::SnsPath), ".mp4");
}

std::string AddExt(std::string path, std::string_view extension)
{
    // A dot counts only behind the last slash and with something after it: "a.b/c" becomes
    // "a.b/c.usm", while "c.mp4" stays as it is even when ".usm" is asked for. An empty path stays
    // empty.
    const size_t dot = path.rfind('.'), slash = path.rfind('/');
    const bool hasExtension =
        dot != std::string::npos && dot + 1 < path.size() && (slash == std::string::npos || slash < dot);
    return path.empty() || hasExtension ? path : path.append(extension);
}

Ref<const MstStillRecord> GetStillRecord(const MstMovieFileRecord* movie, const MasterdataAccessor& master)
{
    return master.Get<MstStillRecord>().Find(
        [&](const auto& still)
        {
            // The null test must come before movie->Id is read; a null film matches no row.
            return movie && still.StillMediaType == MstStillMediaTypeEnum::Movie
                && still.StillMediaTypeValue == movie->Id;
        });
}

} // namespace App
