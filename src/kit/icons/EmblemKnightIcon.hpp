/*
 * Declares an icon that takes its emblem id from a caller or from a preset choice, and leaves the
 * timing of the load to LoadingIcon.
 */
#pragma once
#include "kit/icons/LoadingIcon.hpp"

namespace App
{

// The emblem of an order.
class EmblemKnightIcon final : public LoadingIcon
{
public:
    // A new member also needs an entry in ENUM_MEMBERS below and a case in GetEmblemId, which
    // otherwise gives 0.
    enum class AutoLoadEmblem // shown without being asked for
    {
        None,
        South17,
        Central,
        North,
        South,
        East,
        West
    };

    void Initialize(int64_t emblemId) { Request(emblemId); }
    const Handle<Image>& MainImage() const { return _image; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Load(int64_t emblemId) override;

    Handle<Image> _image, _maskImage;
    AutoLoadEmblem _autoLoad = AutoLoadEmblem::None;
    // The mask loads beside the main image, so it keeps its own load state.
    SpriteManager::LoadInfo _maskLoadInfo;
};

} // namespace App

ENUM_MEMBERS(App::EmblemKnightIcon::AutoLoadEmblem, {"None", 0}, {"South17", 1}, {"Central", 2}, {"North", 3},
    {"South", 4}, {"East", 5}, {"West", 6});
