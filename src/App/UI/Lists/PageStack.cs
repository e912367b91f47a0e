using Mirevo.Engine.Timing;

namespace Mirevo.UI.Lists;

/// <summary>Pages in the same place, of which one shows.</summary>
internal sealed class PageStack : PageView
{
    public override void JumpTo(int page)
    {
        for (int i = 0; i < Pages.Count; i++)
            Pages[i].Set(isShown: i == page);
    }

    public override Tween<float> Turn(int from, int to)
    {
        Pages[from].Go();
        return Pages[to].Come(to > from ? Motion.PageSlide : -Motion.PageSlide);
    }
}
