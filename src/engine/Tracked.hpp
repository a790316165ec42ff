// Lifetimes: how a handle, a callback or a routine sees that an object has gone. Main thread only.
#pragma once
#include <cstdint>
#include <vector>

namespace Engine
{

// Base of whatever handles, callbacks and routines refer to; also of plain classes that live as a member or a local.
class Tracked
{
public:
    Tracked();
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    virtual ~Tracked();

protected:
    bool HasVanished() const { return _generations[_slot] != _generation; }
    void Vanish() { _generations[_slot] = _generation + 1; } // every handle reads as none from here on

private:
    friend class Life;
    static inline std::vector<uint32_t> _generations{0}; // the first slot belongs to nobody
    static inline std::vector<uint32_t> _free;
    uint32_t _slot, _generation;
};

// Whether an object is still there. Nobody's life never ends, that of a null pointer is over.
class Life
{
public:
    Life() = default;
    Life(const Tracked* object) : _slot(object ? object->_slot : 0), _generation(object ? object->_generation : 1) {}
    bool IsOver() const { return Tracked::_generations[_slot] != _generation; }

private:
    uint32_t _slot = 0, _generation = 0;
};

} // namespace Engine
