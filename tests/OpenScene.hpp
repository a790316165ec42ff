/*
 * Loads a scene from a string by putting its own content reader in place and running frames until
 * the load is done.
 */
#pragma once
#include "engine/ContentFiles.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "engine/SceneBuilder.hpp"

#include <string>

// Goes to a scene whose file has this text.
inline void OpenScene(const std::string& text)
{
    using namespace Engine;
    const auto reader = ContentFiles::SetReader(
        [&text](const std::string& path) { return path == "scenes/Test.json" ? std::optional(text) : std::nullopt; });
    Scene::SetBuilder(&SceneBuilder::BuildScene);
    const auto load = Scene::Load("Test");
    while (!load->IsDone())
        FrameLoop::RunFrame();
    // The reader holds text by reference, so it mustn't outlast this call.
    ContentFiles::SetReader(reader);
}
