#pragma once
#include "battle/productions/PlayLoopSe.hpp"
#include "battle/productions/spell/SpellData.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/PointerEvent.hpp"
#include "records/master/skill_names.hpp"

namespace App
{

// What a finger draws on: ink in a texture, and a scratching sound. It is one line; lifting the finger ends it.
class SpellDrawing final : public QelComponent, public IPointerDown, public IPointerUp, public IDrag
{
public:
    enum class State
    {
        Idle,
        Draw,
        Finish
    };

    Event<> OnStartAction; // the first touch

    void Initialize(Ref<const MstSkillSpellElementRecord> spellElementRecord, Handle<SpellData> spellData);
    bool IsFinish() const { return _state == State::Finish; }
    bool IsComplete() const; // without any touch chance decides: ask once
    Vector2 GetLocalPosition(Vector2 screenPosition) const; // pixels from the lower left

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

private:
    void Bind(SceneFields& fields) override;
    void CheckStartAction();
    void SetColor(Vector2 position); // one touch of the brush

    Handle<Image> _textureImage;
    Colour _drawColor{0.5f, 0.5f, 0.5f, 1};
    int32_t _size = 16; // of the brush, in pixels
    Handle<PlayLoopSe> _playLoopSe;

    std::shared_ptr<Texture> _texture;
    std::vector<uint8_t> _ink; // a row as wide as the brush
    Vector2 _prePos;
    int _finger = 0; // that was there: two of them draw two lines
    bool _isDrawing = false;
    Ref<const MstSkillSpellElementRecord> _spellElementRecord;
    Handle<SpellData> _spellData;
    State _state = State::Idle;
};

} // namespace App
