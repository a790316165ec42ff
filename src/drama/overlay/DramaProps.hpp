/*
 * Declares the part that owns the props and their templates, and turns commands into showing and
 * hiding them.
 */
#pragma once
#include "drama/overlay/DramaPictures.hpp"

namespace App
{

// Things that are held up, one at a time.
class DramaProps final : public DramaPart
{
public:
    DramaPrefabResource Resource{DramaResourceType::Props};

    Routine SetProps(Ref<const DramaCommandProps> command, bool forceSkip);
    Routine ForceHide(bool immediately) override { return _pictures.HideAll(immediately ? 0 : _animDuration); }
    void Clean() override { _pictures.Clear(); }

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_rootTop));
        fields.BindOptional(NAMED(_animDuration));
    }

    DramaPictures _pictures;
    // Used for commands and for ForceHide alike, as SetProps takes no duration from its command.
    float _animDuration = 0.4f; // seconds
    Handle<SceneObject> _rootTop;
};

} // namespace App
