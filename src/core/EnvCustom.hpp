#pragma once
#include "core/QelComponent.hpp"

namespace App
{

// Hides its object where pictures can't be shared.
class EnvCustom final : public QelComponent
{
private:
    void WhenStarted() override;
};

} // namespace App
