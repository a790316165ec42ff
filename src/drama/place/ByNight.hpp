#pragma once
#include "core/QelComponent.hpp"

namespace App
{

// Gives the image beside it another picture where the town is played by night.
class ByNight final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_picture)); }
    void WhenCreated() override;

    std::string _picture;
};

} // namespace App
