#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// A ribbon for the record book: with it the story of a world layer can be read once more. kit/BookMarkGet.json
class BookMarkGet final : public QelComponent
{
public:
    struct Setting
    {
        Text Title; // absent: none
        int64_t WorldLayerId = 0;
        int64_t Count = 0;
    };

    void Setup(const Setting& setting);
    Routine PlayStart();
    Routine PlayOut();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_anim, _title, _layerName, _count)); }

    Handle<ClipPlayer> _anim; // "Default", "Out"
    Handle<Label> _title, _layerName, _count;
};

} // namespace App
