#pragma once
#include "engine/Component.hpp"
#include "engine/SceneFields.hpp"

namespace Engine
{

// What is to happen to the pictures of the cameras that have post-processing and show its layer: the effects stand
// beside it, on the same object. Volumes mix by their weights; what an effect leaves at its default, another volume may
// decide.
class Volume final : public Component
{
public:
    float Weight = 1; // 0 to 1
    float Priority = 0; // the highest has the last word
    bool IsGlobal = true; // none has a place of its own, so others don't count

    static std::vector<Volume*> Active(uint32_t layers = ~0u); // that count there, the last word last

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(Weight, Priority, IsGlobal)); }
    void WhenEnabled() override { _all.push_back(this); }
    void WhenDisabled() override { std::erase(_all, this); }

    static inline std::vector<Volume*> _all;
};

} // namespace Engine
