#pragma once
#include "core/QelComponent.hpp"
#include "engine/camera/Camera.hpp"

namespace App
{

// Signs over one of the crew, or over somebody who waits for help.
class DungeonPlayerStatusIconList final : public QelComponent
{
public:
    enum class IconType : int32_t
    {
        RescueeHelp
    };

    void SetStatusIcon(IconType type, bool isShown); // it comes and goes with a clip
    void ResetStatusIcon(); // none is seen
    void SetPos(const Camera* targetCamera, const SceneObject* target);

private:
    void Bind(SceneFields& fields) override;

    std::vector<Handle<SceneObject>> _icons; // by their type
};

} // namespace App
