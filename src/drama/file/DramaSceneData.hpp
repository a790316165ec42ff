#pragma once
#include "drama/file/DramaCommands.hpp"
#include "records/drama/scene.hpp"
#include "records/user/progress_names.hpp"

#include <set>

namespace App
{

// A story in memory, ready to be played. What the player's data know of it is called alike, but stands in Shared.
struct DramaSceneData
{
    Ref<DramaSceneHeader> Header;
    Ref<DramaSceneSetting> Setting; // never none
    List<Ref<DramaCommandData>> CommandDatas; // in the order of play

    static Ref<DramaSceneData> Create(); // an empty one

    // None when there is no file, or one without header or commands. A command that can't be read is left out.
    static Ref<DramaSceneData> FromFile(const DramaSceneFile* file);
    static Ref<DramaSceneData> FromText(std::string_view json); // of such a file
    Ref<DramaSceneFile> ToFile() const;

    void Clean(); // leaves only what the settings of each command use
    std::set<int64_t> GetMovieIds() const;
};

} // namespace App
