/*
 * Typed text and the step buttons all end in Choose, which holds the number within the limits,
 * writes it back into the field and reports it. Until Load sets the limits both are 0, and so is
 * any choice.
 */
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How many? The player writes a number or goes there in steps.</summary>
public sealed class QuantityInput : Component
{
    public Action<int>? onQuantityChange;

    private TextField inputField;
    private Text? stockText;

    private Button tenLess, less, more, tenMore;

    /// <summary>
    /// Never below least, as Math.Clamp throws if its minimum exceeds its maximum: stock 0 with
    /// atLeast 1 gives 1.
    /// </summary>
    private int stockValue;
    private int least;

    public int currentQuantity { get; private set; }

    /// <summary>Begins anew with the smallest number.</summary>
    public void Load(int stock, int atLeast = 0)
    {
        (stockValue, least) = (Math.Max(stock, atLeast), atLeast);
        stockText?.Content = $"/{Markup.Number(stock)}";
        Choose(atLeast);
    }

    public void Add(int add) => Choose(currentQuantity + add);

    protected override void OnCreated()
    {
        tenLess.Click = () => Add(-10);
        less.Click = () => Add(-1);
        more.Click = () => Add(1);
        tenMore.Click = () => Add(10);
        inputField.Changed = text =>
        {
            // An empty field is the beginning of another number.
            if (int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number))
                Choose(number);
        };
        // Text that is no number left currentQuantity alone, so this puts the last valid one back.
        inputField.Ended = inputField.Submitted = _ => Choose(currentQuantity);
    }

    private void Choose(int wanted)
    {
        currentQuantity = Math.Clamp(wanted, least, stockValue);
        inputField.SetSilently(currentQuantity.ToString(CultureInfo.InvariantCulture));
        // Called even if nothing changed: at a stock of 7, Add(10) from 7 reports 7 again.
        onQuantityChange?.Invoke(currentQuantity);
    }
}
