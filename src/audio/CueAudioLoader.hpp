#pragma once
#include "assets/AssetLoader.hpp"

namespace App
{

// Finds the file of a cue sheet or a movie that came with the app. Whoever plays it reads it.
class CueAudioLoader final : public AssetLoader
{
public:
    void Load(const QelAssetAddress& address) override;
    void LoadAsync(const QelAssetAddress& address) override { Load(address); }
};

} // namespace App
