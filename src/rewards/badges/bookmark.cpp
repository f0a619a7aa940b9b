#include "engine/interface/widgets.h"
#include "rewards/badges/badge_book.h"

/// A ribbon with the picture of its page, beside a `Button`. It hangs further out while the book is open there.
class TxBadgeBookmark : public Component {
    void Started() override {
        Need<Button>().clicked.Add(this, [this] { book->ScrollToPage(page); });
        icon->Show(book->IconOf(TxBadgeBook::GetCategoryForPage(page - 1)));
    }
    void EveryFrame() override {
        if (isOut == (book->OpenPage() == page)) return;
        isOut = !isOut;
        slide.Stop();
        slide = Tween(AnchoredMoveYTo(object(), isOut ? -16 : 0), {.time = 0.3f});
    }

    Ref<TxBadgeBook> book;
    Ref<Sprite> icon;
    int page = 1;

    bool isOut = false;
    TweenHandle slide;

    SCENE_VALUES(TxBadgeBookmark, Component, book, icon, page)
};
COMPONENT(TxBadgeBookmark)
