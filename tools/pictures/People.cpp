#include "pictures/People.hpp"

namespace Pictures
{

namespace
{

class PersonBuilder
{
public:
    PersonBuilder(const Value& shapes, const Value& wish)
        : _people(shapes["people"]),
          _who(wish["who"].Exists() ? shapes["cast"].Need(wish["who"].Text()) : wish["who"]),
          _wish(wish),
          _wide(Wish("wide").Number(1)),
          _stack(Colours(shapes))
    {
        Add(_people["neck"]);
        AddHead();
        AddChoice("eye", "open");
        Add(_people["brow"], Matrix::Move(252, 152) * Matrix::Turn(Wish("brow").Number()) * Matrix::Move(-252, -152));
        Add(_people["ear"]);
        for (const char* group : {"hair", "hat", "beard", "over", "back", "neckwear", "on"})
            AddChoice(group, "none");
        AddChoice("wear", "coat");
        Add(_people["belt"]);
        AddArm();
    }

    const Stack& Sheets() const { return _stack; }

private:
    const Value& Wish(std::string_view name) const { return _wish[name].Exists() ? _wish[name] : _who[name]; }
    std::string_view Choice(std::string_view group, std::string_view otherwise) const
    {
        return Wish(group).Text(otherwise);
    }

    Dress Colours(const Value& shapes) const
    {
        Dress dress;
        dress.Element = Choice("element", "none");
        for (const Value* colours : {&_wish["colours"], &_who["colours"], &shapes["paints"]["people"]})
            dress.Add(*colours);
        dress.Colours.emplace("el", ParseColour(shapes["elements"][dress.Element]["colour"].Text()));
        dress.Colours.emplace("skinline", Mix(dress.Find("skin"), ParseColour("#7A1C3A"), 0.6f));
        for (const auto& [role, otherwise] : {std::pair{"hat", "coat"}, {"beard", "hair"}, {"brow", "lash"},
                 {"scarf", "coat"}, {"cape", "coat"}, {"apron", "coat"}})
            dress.Colours.emplace(role, dress.Find(otherwise));
        return dress;
    }

    void Add(const Value& sheets, const Matrix& place = {}, int layersUp = 0)
    {
        const Matrix stretched = Matrix::Move(190, 0) * Matrix::Scale(_wide, 1) * Matrix::Move(-190, 0);
        for (const Value& sheet : sheets.Items())
        {
            const int layer = sheet["layer"].Whole();
            _stack.Add(sheet, (layer >= 40 && layer <= 52) || layer >= 90 ? stretched * place : place, layersUp);
        }
    }

    void AddChoice(std::string_view group, std::string_view otherwise)
    {
        const std::string_view choice = Choice(group, otherwise);
        if (choice != "none")
            Add(_people[group].Need(choice));
    }

    void AddHead()
    {
        const std::string_view mood = Choice("mouth", "smile");
        Value mouth;
        mouth.Set("path", _people["mouth"][mood]);
        Value marks = _people["headMarks"];
        for (const Value& mark : Wish("marks").Items())
            marks.Append(mark);
        if (mood != "open")
            marks.Append(mouth.Set("stroke", 2.2).Set("colour", "skinline"));
        else
            _stack.Add(mouth.Set("layer", 61).Set("colour", "#6A1C34").Set("flat", 1));

        Value head;
        head.Set("layer", 55).Set("colour", "skin").Set("marks", marks);
        _stack.Add(head.Set("path", _people["head"][Choice("head", "soft")]));
    }

    void AddArm()
    {
        const std::string_view arm = Choice("arm", "hold");
        if (arm == "none")
            return;
        Add(_people["arm"].Need(arm));
        const std::string_view prop = Choice("prop", "none");
        const Value& hand = _people["propAt"][arm];
        if (prop != "none")
            Add(_people["prop"].Need(prop), Matrix::Move(hand[0].Number(), hand[1].Number()), arm == "lift" ? 10 : 0);
    }

    const Value &_people, &_who, &_wish;
    float _wide;
    Stack _stack;
};

} // namespace

void DrawPerson(Canvas& canvas, const Value& shapes, const Value& wish, const Matrix& matrix)
{
    PersonBuilder(shapes, wish).Sheets().Draw(canvas, matrix);
}

} // namespace Pictures
