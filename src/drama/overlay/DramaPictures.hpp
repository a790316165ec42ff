#pragma once
#include "drama/stage/DramaPart.hpp"

#include <memory>
#include <vector>

namespace App
{

// What a picture's template brings along to come and go.
class IDramaPictureAnimation
{
public:
    virtual ~IDramaPictureAnimation() = default;
    virtual Routine Appear(float duration) = 0; // 0: at once
    virtual Routine Vanish(float duration) = 0;
};

// One that stands on the stage.
class DramaPicture final : public Tracked
{
public:
    DramaPicture(int64_t id, SceneObject* object) : Id(id), Object(object) {}
    ~DramaPicture();

    const int64_t Id;
    const Handle<SceneObject> Object;

    bool IsShow() const { return _state == State::Showing || _state == State::Shown; }
    bool IsHidden() const { return _state == State::Hidden; }
    Routine Show(float duration);
    Routine Hide(float duration);

private:
    enum class State
    {
        Hidden,
        Showing,
        Shown,
        Hiding
    };
    Routine Change(State during, State after, Routine animation);

    State _state = State::Hidden;
};

// The pictures that one part of the stage shows in turn. Each is made when it is first asked for; a few hidden ones
// stay for the next time.
class DramaPictures
{
public:
    Handle<DramaPicture> Current() const; // the one that is shown
    Handle<DramaPicture> Find(int64_t id) const; // none unless it was made
    Handle<DramaPicture> Make(int64_t id, const DramaPrefabResource& templates, SceneObject* parent); // or finds it
    void Trim();
    Routine HideAll(float duration) const; // side by side
    void Clear() { _all.clear(); }

private:
    std::vector<std::unique_ptr<DramaPicture>> _all; // the oldest first
};

} // namespace App
