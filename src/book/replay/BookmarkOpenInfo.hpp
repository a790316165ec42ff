#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/rules.hpp"

namespace App
{

// How far one of a town's tides is open: by day, by night, and what lies below.
class BookmarkOpenInfo final : public QelComponent
{
public:
    using MapStatusEnum = CalcBookmark::CalcResult::MapStatusEnum;
    enum class ListType
    {
        Origin,
        Another,
        SIN
    };

    void Initialize(const CalcBookmark::CalcResult* result, ListType type); // without a result it is shut
    void PlayUnlockAnimation();
    MapStatusEnum CurrentState() const { return _currentState; }

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _labelText;
    Handle<ClipPlayer> _unlockAnimation; // "Default"
    std::vector<Handle<SceneObject>> _bookmarkIcon; // cleared, open, shut
    MapStatusEnum _currentState = MapStatusEnum::Lock;
};

} // namespace App
