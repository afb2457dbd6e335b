using System.Numerics;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>A second sheet over a popup, which it darkens. It closes with a tap beside it.</summary>
public sealed class PopupLayer : Element
{
    private const float SecondsOfIntro = 0.25f, SmallScale = 0.85f;

    private readonly Sequence m_Intro;

    public PopupLayer(Element sheet)
    {
        Active = false;
        Children = [new Artwork(canvas => canvas.Dim(0.66)) { OnTap = _ => Hide() }, sheet];
        m_Intro = new Sequence(this)
            .Append(sheet.ScaleTo(1, SecondsOfIntro).From(new Vector2(SmallScale)).With(Ease.OUT_BACK))
            .Join(this.FadeTo(1, SecondsOfIntro / 2).From(0f));
    }

    public void Show()
    {
        Active = true;
        m_Intro.Rewind();
        m_Intro.Play();
    }

    public void Hide() => Active = false;
}
