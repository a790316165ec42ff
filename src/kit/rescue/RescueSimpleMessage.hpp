#pragma once
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// A few large words that come and go.
class RescueSimpleMessage final : public QelComponent
{
public:
    Routine PlayIn() { return UIUtil::WaitForPlayAnimation(_anim, "Default"); }
    Routine PlayOut() { return UIUtil::WaitForPlayAnimation(_anim, "Out"); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_anim)); }

    Handle<ClipPlayer> _anim;
};

} // namespace App
