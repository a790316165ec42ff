/*
 * Joins the latest speaker and line with the scene's title; it needs a running DramaSystem.
 */
#include "drama/talk/ShareStory.hpp"

#include "drama/player/DramaSystem.hpp"

namespace App
{

SnsContents::Data TellStory()
{
    const auto drama = DramaSystem::Instance();
    const auto [speaker, line] = drama->GetSnsTalkData();
    return SnsContents::GetDramaData(speaker, line, drama->GetSceneTitle());
}

} // namespace App
