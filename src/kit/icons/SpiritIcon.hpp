#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/LoadingIcon.hpp"
#include "records/user/gear_names.hpp"

namespace App
{

// A spirit's face, and how many there are if it is more than one.
class SpiritIcon final : public LoadingIcon
{
public:
    void Initialize(const SpiritData* spirit);
    void Initialize(int64_t spiritId, bool dispNum, int64_t num); // below 1: none
    bool IsReady() const { return IsIdle(); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Load(int64_t spiritId) override;

    Handle<Image> _iconImage;
    Handle<SceneObject> _objNumBase;
    Handle<Label> _textNum;
};

} // namespace App
