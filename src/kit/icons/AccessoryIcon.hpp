/*
 * Declares an icon that supplies the accessory's own loading and display steps to LoadingIcon,
 * whose idle state also serves as its readiness.
 */
#pragma once
#include "kit/icons/LoadingIcon.hpp"

namespace App
{

class AccessoryIcon final : public LoadingIcon
{
public:
    void Initialize(int64_t accessoryId); // below 1: none
    bool IsReady() const { return IsIdle(); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_iconImage)); }
    void Load(int64_t accessoryId) override;
    void WhenLoaded() override;

    Handle<Image> _iconImage;
};

} // namespace App
