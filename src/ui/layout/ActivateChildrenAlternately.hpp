#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"

#include <vector>

namespace App
{

// Shows the children of its object in turn, a few at a time.
class ActivateChildrenAlternately final : public QelComponent
{
public:
    void Initialize() { _isFresh = true; } // after the children have changed; from the next frame on

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_maxItemCount, _interval)); }
    void EachFrame() override;
    void ShowNext();

    int _maxItemCount = 1; // at a time; 0 leaves them alone
    float _interval = 1; // seconds, whatever the time scale
    std::vector<Handle<SceneObject>> _items;
    float _timeCounter = 0;
    size_t _index = 0; // of the group that comes next
    bool _isFresh = true;
};

} // namespace App
