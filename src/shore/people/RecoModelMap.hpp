#pragma once
#include "core/SingletonComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/space/Surroundings.hpp"

#include <optional>
#include <vector>

namespace App
{

// Where somebody stands to be looked at; now and then somebody else passes by.
class RecoModelMap final : public SingletonComponent<RecoModelMap>
{
public:
    void Setup(int specialCastIdx, std::optional<Colour> lightColor, int64_t bgmId);
    void SetCastShadow(bool onOff); // of whoever passes by

private:
    struct CastSetting
    {
        Handle<SceneObject> CastTop;
        int64_t BgmId = 0; // brings music along

        void Bind(SceneFields& fields)
        {
            fields.Bind(NAMED(CastTop));
            fields.BindOptional(NAMED(BgmId));
        }
    };

    void Bind(SceneFields& fields) override;

    Handle<Surroundings> _mainLight;
    std::vector<CastSetting> _castList; // the first comes to anybody
    int CastAppearRate = 30, SpecialCastAppearRate = 50; // per cent
};

} // namespace App
