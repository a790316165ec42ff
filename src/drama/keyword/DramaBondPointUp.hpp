#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

class BondCharaGauge;

// A knot is tied a little tighter: somebody's badge comes and goes.
class DramaBondPointUp final : public DramaPart
{
public:
    Routine ShowBondPointUp(int64_t bondId);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_gauge, _simpleTalkTop, _adventureTop)); }

    Ref<const Template> _gauge;
    Handle<SceneObject> _simpleTalkTop, _adventureTop; // where it hangs in each kind of story
};

} // namespace App
