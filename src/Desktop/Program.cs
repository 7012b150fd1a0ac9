Console.WriteLine("Cindertide");
