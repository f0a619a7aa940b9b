#pragma once
#include "framework/boxes/number_box.h"

/// A card that shows its value as so many points, children or blocks. Whole tens have a colour of their own: 13 is ten
/// blue points and three green ones.
class DotBox : public boxClass {
public:
    enum class Kind {
        box10,
        box20,
        box100,
        box20_Quib,
        box100bigger,
        box10HD,
        box20HD,
        box100HD,
        box10bigger,
        box20bigger,
        box20_02bigger,
        field,
        children10,
        children10_alt,
        children20,
        einer,
        zehner,
        hunderter,
        tausender
    };

    int transparentPos = 100;  // points from this one on are pale: an amount that is not known yet

    /// The "Bigger" kinds can show a mark behind the point of this index; those in pairs behind so many points.
    bool p_showSeperator = false;
    int seperatorPos = 0;

    struct Point {
        Vec2 middle;  // from the card's middle
        bool inTen;   // belongs to a whole ten
        float alpha;
    };
    std::vector<Point> Points() const;  // those that are shown, the hindmost first

    void p_transparent(bool transparent) override { p_sprite_background->Alpha(transparent ? 0.33f : 1); }

protected:
    void Created() override;
    void p_value_Update() override;

    std::vector<Vec2> places;  // of all its points
    Vec2 pointSize;

private:
    friend class DotPicture;
    int SeparatorIndex() const;  // of the point before the mark; none below 0

    Kind kind = Kind::box20;
    /// A point, one of a whole ten, a free place, and the stroke behind `p_TrennStrich`.
    std::shared_ptr<const Picture> one, ten, none, stroke;
    bool firstIsOpaque = false;  // whatever `transparentPos` says
    bool hindmostFirst = false;

    SCENE_VALUES(DotBox, boxClass, kind, one, ten, none, stroke, firstIsOpaque, p_showSeperator, seperatorPos)
};
BOOST_DESCRIBE_ENUM(DotBox::Kind, box10, box20, box100, box20_Quib, box100bigger, box10HD, box20HD, box100HD,
                    box10bigger, box20bigger, box20_02bigger, field, children10, children10_alt, children20, einer,
                    zehner, hunderter, tausender)

/// The points of the `DotBox` above it.
class DotPicture : public Drawable {
    Rect Local() const override;
    void Draw(Pen& pen) const override;

    SCENE_VALUES(DotPicture, Drawable)
};
